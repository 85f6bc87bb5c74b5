/*
 * Renders a short film for each entry in a table of places and stops when the scenery in one of
 * them stands still. Run signs in once and gives every entry a new studio, which sets the stage,
 * records and renders. The result is copied into the pictures folder, and MeasureScenery compares
 * two frames of that copy. The number it returns is printed and then checked, so the films can
 * also be looked at by eye.
 */
using Extensions;
using Modules.LevelManaging.Editing.LevelManagement;

namespace Kavomi.Walk;

/// <summary>Renders a video in every place, and by night where there is one: all that lives there has to move in it.</summary>
internal sealed class PlaceFilmsWalk : Walk
{
    private const double SECONDS = 6, NIGHT = 0.95;
    private const int MIDDLE = Movie.WIDTH / 2, FIGURE = Movie.WIDTH / 4;

    private static readonly (long Place, bool IsNight)[] FILMS =
        [(1, false), (1, true), (2, false), (3, false), (4, false), (5, false), (5, true)];

    protected override void Run() => VisitAs("sunny", user =>
    {
        foreach (var (place, isNight) in FILMS)
        {
            var studio = new LevelStudio(user);
            studio.SetStage();
            if (studio.Levels.GetRequiredTargetEvent().GetSetLocationId() != place) studio.MoveTo(location => location.Id == place);
            studio.ChooseSong(20_000);
            if (isNight)
            {
                studio.Levels.GetTargetEventSetLocationAsset()!.DayNightController!.SetTime((float)NIGHT);
                studio.Levels.SaveDayNightControllerValues();
            }

            studio.Record(SECONDS);
            var file = Path.Combine(PicturesOf("place-films"), $"{place}{(isNight ? "-night" : "")}.mp4");
            File.Copy(studio.Render(studio.Levels.GetRequiredLevel()), file, overwrite: true);

            var moves = MeasureScenery(new Movie(file));
            Console.WriteLine($"{Path.GetFileName(file)}: the scenery changes by {moves:F2} of 255 in half a second");
            // An average over all the counted pixels, so little movement is enough: one pixel in a
            // hundred that changes by 5 gives 0.05.
            Expect(moves > 0.05, $"that place {place} lives in its film");
        }
    });

    /// <summary>How much changes beside the figure, which stands in the middle.</summary>
    private static double MeasureScenery(Movie film)
    {
        // The later frame is half a second after the middle one, so a film of one second or less
        // would run past the end of the array.
        var (first, later) = (film.Frames[film.Frames.Length / 2], film.Frames[film.Frames.Length / 2 + Movie.FRAME_RATE / 2]);
        // The remainder is the pixel's column. With a width of 400, columns 100 to 300 are left
        // out and only the outer quarters count.
        return first.Zip(later).Where((_, i) => Math.Abs(i % Movie.WIDTH - MIDDLE) > FIGURE)
            .Average(pair => Math.Abs(pair.First.R - pair.Second.R));
    }
}
