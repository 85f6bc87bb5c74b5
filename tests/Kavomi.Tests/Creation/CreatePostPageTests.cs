/*
 * Opens the create-post page, taps the locked upload button and checks that its label is as faded
 * afterwards as before.
 */
using Engine.UI;
using Navigation.Args;
using UIManaging.Pages.CreatePostPage;

namespace Kavomi.Tests.Creation;

public class CreatePostPageTests
{
    [Fact]
    public void An_upload_that_is_locked_still_looks_so_after_a_tap()
    {
        using var program = new OpenedProgram();
        program.Open(new CreatePostPageArgs());
        var name = World.Current.Scenes.FindComponent<UploadGalleryButton>()!.GetComponentInChildren<Label>()!;
        Assert.Equal(0.5f, Alpha());

        program.Tap<UploadGalleryButton>();
        program.WaitForText("Not unlocked yet");
        program.Rest(0.5f);

        Assert.Equal(0.5f, Alpha());

        // Multiplies both alphas, so the test holds whichever of them carries the fading.
        float Alpha() => name.Color.A * name.Tint.A;
    }
}
