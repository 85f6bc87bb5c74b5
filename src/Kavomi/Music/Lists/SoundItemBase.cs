/*
 * Fills a row's cover and texts from one sound. SoundItemBase takes name and artist from the sound
 * itself through UpdateSoundInfo, while rows with ready-made texts call Show directly; both ways
 * end in Show.
 */
using Extensions;
using Ravura.Models.Common;
using UIManaging.Common;

namespace UIManaging.Pages.MusicSelection;

/// <summary>A row with the cover, name, artist and length of a sound.</summary>
public abstract class SoundItemBase<T> : BaseContextDataButton<T> where T : SoundItemModel
{
    [Expected] private SoundThumbnail _soundThumbnail = null!;
    [Expected] private SoundInfoPanel _soundInfoPanel = null!;

    protected override void OnInitialized()
    {
        _soundThumbnail.Initialize(ContextData!.Sound);
        _soundInfoPanel.UpdateSoundInfo(ContextData.Sound);
    }
}

/// <summary>The texts of a sound's row.</summary>
public sealed class SoundInfoPanel : Component
{
    [Expected] private Label _songName = null!;
    [Expected] private Label _artistName = null!;
    [Expected] private Label _duration = null!;

    public void UpdateSoundInfo(IPlayableMusic sound) => Show(sound.GetSoundName(), sound.GetArtistName(), sound);

    public void Show(string? title, string? artist, IPlayableMusic sound)
    {
        (_songName.Text, _artistName.Text, _duration.Text) = (title ?? "", artist ?? "", sound.GetDurationFormatted());
        // Set on every call, in both directions: a row that showed a sound without an artist must
        // get its label back for the next one.
        _artistName.SceneObject.SetActive(!string.IsNullOrEmpty(artist));
    }
}
