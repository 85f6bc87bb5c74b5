/*
 * Checks that a second VideoStills finds what a first one kept, and that ClearUserData removes it
 * again.
 */
using Engine;
using UIManaging.Common;

namespace Kavomi.Tests.Social;

public class VideoStillsTests
{
    [Fact]
    public void A_still_outlives_the_program_but_not_the_login()
    {
        using var app = new AppWorld();
        var picture = new Texture(8, 8);
        picture.Fill(new Color32(200, 40, 40));
        var ravura = StandIn<IStorageRavura>.Create().Object;
        var keeping = new VideoStills(ravura).Keep("http://127.0.0.1:4000/clips/7.mp4", picture);
        app.StepUntil(() => keeping.IsCompleted);

        var stills = new VideoStills(ravura);
        // The port differs from the one it was kept under, so the still must be found without
        // regard to it.
        var found = stills.Find("http://127.0.0.1:5000/clips/7.mp4");
        stills.ReadAhead("http://127.0.0.1:5000/clips/7.mp4");
        stills.ClearUserData();

        Assert.InRange(found!.GetPixel(2, 2).R, 190, 210);
        Assert.Null(stills.Find("http://127.0.0.1:5000/clips/7.mp4"));
    }
}
