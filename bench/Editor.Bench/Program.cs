/*
 * Runs the walk that the argument names, by default the recording editor's.
 */
using Kavomi.Walk;

Walk figures = args switch
{
    ["post-record"] => new PostRecordFiguresWalk(),
    ["character"] => new CharacterFiguresWalk(),
    _ => new EditorFiguresWalk(),
};
return figures.TryRun() ? 0 : 1;
