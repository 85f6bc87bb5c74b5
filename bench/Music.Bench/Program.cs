using Kavomi.Walk;

Walk figures = args is ["post-record"] ? new PostRecordFiguresWalk() : new MusicFiguresWalk();
return figures.TryRun() ? 0 : 1;
