/*
 * Exits with 0 if the music walk succeeds, otherwise with 1.
 */
using Kavomi.Walk;

return new MusicFiguresWalk().TryRun() ? 0 : 1;
