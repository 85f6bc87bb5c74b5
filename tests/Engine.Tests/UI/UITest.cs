using System.Numerics;
using Engine.Input;
using Engine.UI;
using SkiaSharp;

namespace Engine.Tests.UI;

/// <summary>A screen with one canvas, without window: tests build on it, touch it, step frames and look at what is drawn.</summary>
public abstract class UITest : IDisposable
{
    protected UITest()
    {
        var fonts = Path.Combine(WorldSettings.FindContent(), "look/fonts");
        Test.Write("look/style.xml", $"""
            <look>
              <colors violet="#622ACD" />
              <distances gap="24" />
              <durations quick="0.1" usual="0.2" slow="0.4" />
              <eases enter="OutCubic" leave="InCubic" move="InOutCubic" />
              <font family="Nunito" weight="400" file="{fonts}/Nunito_400Regular.ttf" />
              <font family="Nunito" weight="700" file="{fonts}/Nunito_700Bold.ttf" />
              <font family="Fredoka" weight="500" file="{fonts}/Fredoka_500Medium.ttf" unwanted="_" />
              <font family="Emoji" file="{fonts}/NotoColorEmoji.ttf" fallback="true" />
              <font family="Hebrew" file="{fonts}/NotoSansHebrew_400Regular.ttf" fallback="true" />
              <style name="loud" weight="700" color="violet" font-size="60" />
              <style name="louder" based-on="loud" font-size="80" />
            </look>
            """);
        Page = SceneObject.CreateRect("page").AddComponent<Canvas>().Rect;
        Page.Stretch();
        Finger = new Finger(Test.World);
    }

    protected TestWorld Test { get; } = new();

    protected RectTransform Page { get; }

    protected Finger Finger { get; }

    public void Dispose() => Test.Dispose();

    /// <summary>An object of this size whose middle stands at a point of the screen.</summary>
    protected static T Add<T>(Transform parent, float x, float y, float width, float height) where T : Component
    {
        var rect = SceneObject.CreateRect(typeof(T).Name, parent).Rect!;
        rect.SizeDelta = new Vector2(width, height);
        rect.Position = new Vector3(x, y, 0);
        return rect.SceneObject.AddComponent<T>();
    }

    /// <summary>The screen as it stands, half as large in each direction.</summary>
    protected SKBitmap Draw()
    {
        LayoutQueue.RebuildAll();
        var bitmap = new SKBitmap(Screen.WIDTH / 2, Screen.HEIGHT / 2);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Black);
        canvas.Scale(0.5f);
        CanvasList.Current.Draw(canvas);
        return bitmap;
    }
}
