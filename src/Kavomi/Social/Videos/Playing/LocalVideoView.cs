/*
 * Shows the file of an ILocalVideoModel in a looping player. The model's VideoStarted fades the
 * picture in and opens the file, and the player's errors go back to the model.
 */
using Engine.Tweens;

namespace UIManaging.Common;

/// <summary>Plays a downloaded video over and over, from the moment its model is started.</summary>
public sealed class LocalVideoView : BaseContextDataView<ILocalVideoModel>
{
    private const double FADE_DURATION = 0.25;

    [Expected] private VideoDisplay _videoDisplay = null!;

    [Expected] public MediaPlayer Player { get; private set; } = null!;

    protected override void OnInitialized()
    {
        ContextData!.VideoStarted += OnVideoStarted;
        Player.Events += OnPlayerEvent;
        _videoDisplay.Player = Player;
        _videoDisplay.Color = Color.WHITE with { A = ContextData.IsStarted ? 1 : 0 };
        // A start that came before this view subscribed is not announced to it again, so it is
        // made up for here, without a fade.
        if (ContextData.IsStarted) Open();
    }

    protected override void BeforeCleanup()
    {
        if (ContextData is not { } model) return;

        model.VideoStarted -= OnVideoStarted;
        Player.Events -= OnPlayerEvent;
        MotionRunner.KillAllOf(_videoDisplay);
        Player.Close();
    }

    private void OnVideoStarted()
    {
        _videoDisplay.FadeTo(1, FADE_DURATION).With(Ease.InCirc).Play();
        Open();
    }

    private void Open()
    {
        // A model can be started before its file is there. Nothing is opened then, and playing
        // waits for the next VideoStarted.
        if (ContextData!.LocalFilePath is not { } path) return;

        Player.Loop = true;
        Player.Open(path, MediaLocation.File, autoPlay: true);
    }

    private void OnPlayerEvent(MediaEvent occurred)
    {
        if (occurred.Type == MediaEventType.Error) ContextData?.Error(occurred.Error.ToString());
    }
}
