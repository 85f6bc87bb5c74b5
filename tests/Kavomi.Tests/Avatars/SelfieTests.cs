/*
 * Opens the avatar preview with nothing that a character could be made from, and waits until the
 * page offers "Try again".
 */
using Navigation.Args;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace Kavomi.Tests.Avatars;

public class SelfieTests
{
    [Fact]
    public void A_character_that_cannot_be_made_from_a_selfie_is_tried_again_without_another_photo()
    {
        using var program = new OpenedProgram();
        program.LoadCatalogue(new MetadataStartPack());

        program.Open(new AvatarPreviewArgs { Json = new(), Gender = new Gender { Id = 1 } });

        program.WaitForText("Try again");
    }
}
