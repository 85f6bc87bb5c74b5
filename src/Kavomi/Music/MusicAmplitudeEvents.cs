/*
 * Defines the analytics events of the music page and the emitter that sends one of them. The
 * emitter listens to MusicPlayerController between Initialize and Dispose, and turns each reported
 * download into a MusicSelectedAmplitudeEvent.
 */
using Modules.Amplitude;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.Common;

namespace UIManaging.Pages.MusicSelection;

public sealed class ExternalTrackDownloadedEvent : BaseAmplitudeEvent
{
    public ExternalTrackDownloadedEvent(long trackId) => Properties["Track ID"] = trackId;

    public override string Name => "external_track_downloaded";
}

public sealed class SearchForExternalTrackEvent : BaseAmplitudeEvent
{
    public SearchForExternalTrackEvent(string searchQuery) => Properties["Search Query"] = searchQuery;

    public override string Name => "external_track_search";
}

public sealed class MusicSelectedAmplitudeEvent : BaseAmplitudeEvent
{
    /// <summary>
    /// The type decides both the event name and the property: a Song with id 7 gives
    /// "song_selected" with "Song ID" 7, any other type gives "sound_selected" with "Sound ID" 7.
    /// </summary>
    public MusicSelectedAmplitudeEvent(SoundKey sound, float loadingTime)
    {
        (Name, var idProperty) = sound.Type == SoundType.Song ? ("song_selected", "Song ID") : ("sound_selected", "Sound ID");
        Properties[idProperty] = sound.Id;
        Properties["Loading Time"] = loadingTime;
    }

    public override string Name { get; }
}

/// <summary>Reports how long each sound took to load for its preview, while the music page is open.</summary>
public sealed class MusicSelectedAmplitudeEventSignalEmitter(
    SignalBus signalBus, MusicPlayerController musicPlayerController, MusicSelectionPageModel pageModel)
    : BaseAmplitudeEventSignalEmitter(signalBus)
{
    public override void Initialize() => musicPlayerController.MusicDownloaded += OnMusicDownloaded;

    /// <summary>
    /// Must mirror Initialize, or the controller would keep calling this emitter.
    /// </summary>
    public override void Dispose() => musicPlayerController.MusicDownloaded -= OnMusicDownloaded;

    private void OnMusicDownloaded(IPlayableMusic sound, float loadingTime)
    {
        // Checked when the download ends, so a sound that arrives after the page has closed is not
        // reported.
        if (pageModel.IsOpened) Emit(new MusicSelectedAmplitudeEvent(sound.GetKey(), loadingTime));
    }
}
