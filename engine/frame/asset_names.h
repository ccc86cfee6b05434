#pragma once

#include <string_view>

// The names by which the engine asks for the templates of its views.
namespace Vexo::Dedoduva::DedoduvaAssetNames {

inline constexpr std::string_view pieceView = "PieceView";
inline constexpr std::string_view bombBlasterView = "BombBlasterTokenView";
inline constexpr std::string_view smartBlasterView = "SmartBlasterView";
inline constexpr std::string_view lineBlasterView = "LineBlasterTokenView";
inline constexpr std::string_view colorBlasterView = "ColorBlasterTokenView";
inline constexpr std::string_view blasterView = "BlasterView";
inline constexpr std::string_view smartBlasterKiteView = "SmartBlasterKiteView";
inline constexpr std::string_view lineBlasterRocketView = "LineBlasterRocketView";
inline constexpr std::string_view bombEffectView = "BombEffectView";
inline constexpr std::string_view doubleBombEffectView = "DoubleBombEffectView";
inline constexpr std::string_view colorBlasterHighlightView = "ColorBlasterHighlightView";
inline constexpr std::string_view donutGoal = "DonutGoalView";
inline constexpr std::string_view squareView = "SquareView";
inline constexpr std::string_view backgroundCellView = "BackgroundCellView";
inline constexpr std::string_view boardsView = "BoardsView";

}  // namespace Vexo::Dedoduva::DedoduvaAssetNames
