/*
 * Checks that an effect bound to one character and then to another keeps nothing of the first. The
 * same effect goes through Setup twice: the adjustment for gender 1 scales it to 3, and for gender
 * 2 none applies, so the scale has to return to 1.
 */
using System.Numerics;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

namespace Kavomi.Tests.Assets;

public class VfxBinderTests
{
    [Fact]
    public void An_effect_forgets_what_it_was_changed_for_the_character_before()
    {
        using var world = new AppWorld();
        var effect = new SceneObject("Effect");
        new SceneObject("Part").Transform.SetParent(effect.Transform);
        var model = new VfxInfo { AnchorPoint = "head", Adjustments = [new() { GenderIds = [1], Scale = 3 }] };
        var vfx = StandIn<IVfxAsset>.Create().OnGet(nameof(IVfxAsset.RepresentedModel), () => model)
            .OnGet(nameof(IVfxAsset.SceneObject), () => effect).Object;
        // The binder has to manage without metadata, as the start pack is null here.
        var binder = new VfxBinder(StandIn<IMetadataProvider>.Create().OnGet(nameof(IMetadataProvider.MetadataStartPack), () => null).Object);

        binder.Setup(vfx, Character(genderId: 1));
        Assert.Equal(new Vector3(3), effect.Transform.LocalScale);

        binder.Setup(vfx, Character(genderId: 2));
        Assert.Equal(Vector3.One, effect.Transform.LocalScale);
    }

    /// <summary>
    /// Makes a character with just what the binder reads. Handlers for Updated are accepted and
    /// dropped, so the event does not fire, and each read of the head bone gives a new object.
    /// </summary>
    private static ICharacterAsset Character(long genderId) => StandIn<ICharacterAsset>.Create()
        .OnGet(nameof(ICharacterAsset.GenderId), () => genderId).OnGet(nameof(ICharacterAsset.HeadBoneSceneObject), () => new SceneObject("Head"))
        .OnAdd(nameof(ICharacterAsset.Updated), _ => null).OnRemove(nameof(ICharacterAsset.Updated), _ => null).Object;
}
