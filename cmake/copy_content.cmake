# Makes the folder `to` hold the files of `from` that `list` names, and the fonts. What is no longer named goes.

set(fonts
  /usr/share/fonts/opentype/cherrybomb/CherryBomb-Regular.otf fonts/cherry_bomb.otf
  /usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf fonts/quicksand_bold.ttf)

file(STRINGS ${list} named)
foreach(file ${named})
  cmake_path(GET file PARENT_PATH folder)
  file(COPY ${from}/${file} DESTINATION ${to}/${folder})
endforeach()

file(MAKE_DIRECTORY ${to}/fonts)
while(fonts)
  list(POP_FRONT fonts installed copy)
  file(COPY_FILE ${installed} ${to}/${copy} ONLY_IF_DIFFERENT)
  list(APPEND named ${copy})
endwhile()

file(GLOB_RECURSE present RELATIVE ${to} ${to}/*)
list(FILTER present EXCLUDE REGEX "^(atlases|sounds)/")
list(REMOVE_ITEM present ${named})
foreach(file ${present})
  file(REMOVE ${to}/${file})
endforeach()
