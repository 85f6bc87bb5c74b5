/*
 * Switches the voice effect by moving the audio mixer to the snapshot that bears the filter's
 * name. Both ways of changing share SetVoiceFilter and differ in the event they raise afterwards,
 * so that listeners can treat a silent change differently.
 */
using Engine.Files;
using Extensions;
using Modules.AssetsStoraging.Core;
using Ravura.Models.ClientServer.Assets;

namespace Modules.LevelManaging.Assets;

/// <summary>Changes how the characters' voices sound.</summary>
public interface IVoiceFilterController
{
    event Action<DbModelType>? VoiceFilterChanged;

    event Action<VoiceFilterFullInfo>? VoiceFilterChangedSilently;

    VoiceFilterFullInfo? Current { get; }

    long NoVoiceFilterId { get; }

    /// <summary>Null until the start pack is there.</summary>
    VoiceFilterFullInfo? NoVoiceFilter { get; }

    /// <summary>A filter that the mixer lacks is reported, and is the current one all the same.</summary>
    void Change(VoiceFilterFullInfo voiceFilter, Action? onSuccess = null, Action<string>? onFail = null);

    void ChangeSilently(VoiceFilterFullInfo voiceFilter, Action? onSuccess = null, Action<string>? onFail = null);
}

public sealed class VoiceFilterController(IMetadataProvider metadataProvider) : IVoiceFilterController
{
    private const string MIXER_PATH = "AudioMixers/Character1";
    private const long DEFAULT_VOICE_FILTER_ID = 7;
    private const float TRANSITION_SECONDS = 0.1f;

    private readonly AudioMixer _audioMixer = Resources.Load<AudioMixer>(MIXER_PATH);

    public event Action<DbModelType>? VoiceFilterChanged;

    public event Action<VoiceFilterFullInfo>? VoiceFilterChangedSilently;

    public VoiceFilterFullInfo? Current { get; private set; }

    public long NoVoiceFilterId => DEFAULT_VOICE_FILTER_ID;

    /// <summary>
    /// Looked up on each read, so it appears as soon as the start pack has arrived. It is also null
    /// when the pack has no filter with this id.
    /// </summary>
    public VoiceFilterFullInfo? NoVoiceFilter =>
        metadataProvider.MetadataStartPack?.VoiceFilters?.FirstOrDefault(filter => filter.Id == DEFAULT_VOICE_FILTER_ID);

    public void Change(VoiceFilterFullInfo voiceFilter, Action? onSuccess = null, Action<string>? onFail = null)
    {
        SetVoiceFilter(voiceFilter, onSuccess, onFail);
        // Raised after Current is set, so listeners that get just the kind can read the new filter
        // there.
        VoiceFilterChanged?.Invoke(DbModelType.VoiceFilter);
    }

    public void ChangeSilently(VoiceFilterFullInfo voiceFilter, Action? onSuccess = null, Action<string>? onFail = null)
    {
        SetVoiceFilter(voiceFilter, onSuccess, onFail);
        VoiceFilterChangedSilently?.Invoke(voiceFilter);
    }

    private void SetVoiceFilter(VoiceFilterFullInfo voiceFilter, Action? onSuccess, Action<string>? onFail)
    {
        // The filter's name must equal a snapshot's name in the mixer. If none is found, onFail is
        // called and the mixer keeps its sound, yet Current changes and onSuccess is called too.
        if (_audioMixer.FindSnapshot(voiceFilter.Name) is { } snapshot) _audioMixer.TransitionTo(snapshot, TRANSITION_SECONDS);
        else onFail?.Invoke("Couldn't find matching voice filter snapshot.");
        Current = voiceFilter;
        onSuccess?.Invoke();
    }
}
