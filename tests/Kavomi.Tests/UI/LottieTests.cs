/*
 * Plays a Lottie animation without looping, hides and shows it on the way, and checks that it
 * rests on its last frame with its texture drawn.
 */
using Engine.Documents;
using Engine.Files;
using UIManaging.Animated;

namespace Kavomi.Tests.UI;

public class LottieTests
{
    [Theory]
    [InlineData(1f)]
    [InlineData(7f)]
    public void An_animation_that_does_not_loop_stops_at_its_last_frame_even_if_it_was_hidden_on_the_way(float speed)
    {
        using var app = new AppWorld();
        var picture = SceneObject.CreateRect("picture");
        // The picture stays inactive until the player's fields are filled, so the player does not
        // become active with half of its settings.
        picture.SetActive(false);
        var player = picture.AddComponent<LottieAnimationPlayer>();
        player.RawImage = picture.AddComponent<RawImage>();
        Fill("_animationJson", Resources.Load<TextAsset>("look/animations/check-mark"));
        Fill("_textureWidth", 60);
        Fill("_textureHeight", 60);
        Fill("_animationSpeed", speed);
        Fill("_loop", false);

        picture.SetActive(true);
        app.Step(3);
        picture.SetActive(false);
        picture.SetActive(true);
        app.Step(60);

        var animation = player.LottieAnimation!;
        // Frames count from zero, so the last of 90 would be frame 89.
        Assert.Equal((animation.TotalFramesCount - 1, false), (animation.CurrentFrame, animation.IsPlaying));
        Assert.True(animation.Texture.GetPixel(30, 30).A > 0);

        void Fill(string field, object value) => MemberTable.Of(typeof(LottieAnimationPlayer)).Find(field)!.Set(player, value);
    }
}
