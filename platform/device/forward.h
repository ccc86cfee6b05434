#pragma once

// Names the types of this folder, for headers that only point to them.

namespace Vexo {

class Clock;
class Files;
class Http;
class Phone;
class Preferences;
class Request;

}  // namespace Vexo
