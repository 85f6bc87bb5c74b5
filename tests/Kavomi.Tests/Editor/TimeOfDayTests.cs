/*
 * Checks that a time of day keeps its described hour when it is stored in whole thousandths and
 * read back several times.
 */
using Extensions;
using UIManaging.Pages.LevelEditor.AssetSettings;

namespace Kavomi.Tests.Editor;

public sealed class TimeOfDayTests
{
    private const int NOTCHES_PER_DAY = 48;

    [Fact]
    public void The_hour_that_was_chosen_is_still_there_after_any_number_of_takes()
    {
        // Includes 48 itself, the time 1.0. Notch 1 is 0.0208, becomes 21 and returns as 0.021.
        for (var notch = 0; notch <= NOTCHES_PER_DAY; notch++)
        {
            var time = (float)notch / NOTCHES_PER_DAY;
            var chosen = TimeOfDayView.Describe(time);

            for (var take = 0; take < 3; take++) time = time.ToNearestMilli().ToKilo();

            Assert.Equal(chosen, TimeOfDayView.Describe(time));
        }
    }
}
