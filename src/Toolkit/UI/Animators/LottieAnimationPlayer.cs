/*
 * Loads a Lottie animation from a text asset when first needed, puts its texture on a raw image
 * and advances it in a routine. Play, OnStarted and OnEnabled lead to the same frame loop, of
 * which one runs at a time. The component owns the loaded animation and disposes of it when
 * destroyed.
 */
using System.Collections;
using Engine.Files;

namespace UIManaging.Animated;

/// <summary>Plays a vector animation in the Lottie format on a raw image.</summary>
public class LottieAnimationPlayer : Component
{
    [Optional] private TextAsset? _animationJson;
    [Optional] private RawImage? _rawImage;
    [Optional] private float _animationSpeed = 1f;
    [Optional] private int _textureWidth;
    [Optional] private int _textureHeight;
    [Optional] private bool _playOnStart = true;
    [Optional] private bool _loop = true;

    private LottieAnimation? _lottieAnimation;
    private Routine? _frameLoop;

    public RawImage? RawImage { get => _rawImage; internal set => _rawImage = value; }

    public TextAsset? AnimationJson => _animationJson;

    public int TextureWidth => _textureWidth;

    public int TextureHeight => _textureHeight;

    public LottieAnimation? LottieAnimation => _lottieAnimation;

    public float AnimationSpeed => _animationSpeed;

    public bool Loop => _loop;

    public void Play()
    {
        // Two loops at once would advance the animation twice as fast.
        _frameLoop?.Stop();
        if (CreateIfNeededAndReturnLottieAnimation() is not { } animation) return;

        animation.Play();
        _frameLoop = StartRoutine(RunFrames());
    }

    public void Stop()
    {
        _frameLoop?.Stop();
        _frameLoop = null;
        _lottieAnimation?.Stop();
    }

    public void Rewind()
    {
        // Stops first, or the loop would draw over frame 0. Before the animation is loaded this
        // shows nothing.
        Stop();
        _lottieAnimation?.DrawOneFrame(0);
    }

    /// <summary>
    /// Null without a JSON asset or a raw image, or when loading yields nothing. A failure isn't
    /// remembered, so the next call tries again.
    /// </summary>
    internal LottieAnimation? CreateIfNeededAndReturnLottieAnimation()
    {
        if (_lottieAnimation is not null) return _lottieAnimation;
        if (_rawImage == null) _rawImage = GetComponent<RawImage>();
        if (_animationJson == null || _rawImage == null) return null;

        _lottieAnimation = LottieAnimation.LoadFromJson(_animationJson!.Text, _textureWidth, _textureHeight);
        _rawImage!.Texture = _lottieAnimation?.Texture;
        return _lottieAnimation;
    }

    internal void DisposeLottieAnimation()
    {
        _lottieAnimation?.Dispose();
        // Cleared so that a later Play loads anew instead of using a disposed animation.
        _lottieAnimation = null;
    }

    protected override void OnStarted()
    {
        if (CreateIfNeededAndReturnLottieAnimation() is not { } animation) return;

        // Without playing, the first frame is drawn so that the image has a picture.
        if (_playOnStart) Play();
        else animation.DrawOneFrame(0);
    }

    /// <summary>What its page had hidden on the way goes on; else that picture would stand there for good.</summary>
    protected override void OnEnabled()
    {
        // IsPlaying is still true if the object was hidden without Stop. Before the first load
        // there is nothing to resume, and OnStarted takes care of it.
        if (_lottieAnimation is { IsPlaying: true }) Play();
    }

    protected override void OnDestroyed() => DisposeLottieAnimation();

    private IEnumerator RunFrames()
    {
        while (true)
        {
            yield return Wait.EndOfFrame;
            // Goes back to the wait above, so the loop idles while no animation is loaded.
            if (_lottieAnimation is not { } animation) continue;

            animation.Update(_animationSpeed);
            // Frames count from 0: with 60 of them the last is 59. Stopping there leaves that
            // picture on the image.
            if (!_loop && animation.CurrentFrame == animation.TotalFramesCount - 1) Stop();
            yield return null;
        }
    }
}
