/*
 * Checks that a wardrobe item whose thumbnail request fails asks again by itself until a picture
 * shows.
 */
using Kavomi.Tests.UI;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Pages.UmaEditorPage.Ui;

namespace Kavomi.Tests.Avatars.Editor;

public class WardrobeItemTests
{
    [Fact]
    public void A_picture_that_did_not_come_is_asked_for_again()
    {
        using var bench = new PieceBench();
        // One failure, then a picture. A third request would throw on the empty queue.
        var answers = new Queue<GetAssetResult>([new GetAssetResult("no answer"), new GetAssetResult(new Texture(4, 4), null, null, null)]);
        bench.Backend.On(nameof(IRavura.GetThumbnailAsync), _ => Task.FromResult(answers.Dequeue()));
        var item = bench.Put<WardrobeUIItem>("WardrobeItem");

        item.Setup(new WardrobeShortInfo { Id = 1, Name = "Hat" });

        // Nothing triggers the retry from outside; stepping the bench is enough for it to happen.
        bench.StepUntil(() => item.GetComponentsInChildren<RawImage>().Any(image => image.Texture is not null));
    }
}
