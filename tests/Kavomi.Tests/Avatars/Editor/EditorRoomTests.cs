/*
 * Checks two pure choices of the character editor: the animation point at which a photo is taken,
 * and how much of the body is framed for a category.
 */
using Modules.PhotoBooth;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Tests.Avatars.Editor;

public sealed class EditorRoomTests
{
    /// <summary>
    /// Whole loops are dropped, so 2.37 counts as 0.37 and goes to 0.4. The search does not wrap:
    /// 0.99 goes to 0.9, not to the start of the next loop.
    /// </summary>
    [Theory]
    [InlineData(0.05f, 0)]
    [InlineData(2.37f, 0.4f)]
    [InlineData(0.99f, 0.9f)]
    public void Photos_are_taken_in_the_nearest_good_pose(float animationTime, float pose) =>
        Assert.Equal(pose, UMACharacterEditorRoom.GetNearestGoodAnimationPoint(animationTime));

    /// <summary>
    /// Category 11 matches the entry with id -11, which holds for the whole category. Subcategory
    /// 1501 matches by its own id; 1502 and null match nothing and get the full body.
    /// </summary>
    [Theory]
    [InlineData(11, new long[] { 1101 }, BodyDisplayMode.HalfBody)]
    [InlineData(15, new long[] { 1501 }, BodyDisplayMode.Head)]
    [InlineData(15, new long[] { 1502 }, BodyDisplayMode.FullBody)]
    [InlineData(15, null, BodyDisplayMode.FullBody)]
    public void What_is_put_on_decides_the_framing(long category, long[]? subCategories, BodyDisplayMode framing)
    {
        var settings = new CharacterEditorZoomingSettings
        {
            ZoomingSettings =
            [
                new() { Id = -11, ForWholeCategory = true, BodyDisplayMode = BodyDisplayMode.HalfBody },
                new() { Id = 1501, BodyDisplayMode = BodyDisplayMode.Head },
            ],
        };

        Assert.Equal(framing, settings.GetDisplayMode(category, subCategories));
    }
}
