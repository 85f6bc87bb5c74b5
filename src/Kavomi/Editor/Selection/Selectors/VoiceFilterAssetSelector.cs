/*
 * Lists the voice filters from metadata that is already at hand, so nothing is downloaded.
 * SetupVoiceFilters builds the entries once, on the first opening or the first event, and each
 * time decides anew whether the first entry is hidden. A tap by the user leads through the base
 * class's event to PlaySample. The handler's minimum of 1 keeps a chosen filter from being tapped
 * off.
 */
using Engine.Files;
using Extensions;
using Models;
using Modules.AssetsStoraging.Core;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing.LevelManagement;
using Ravura.Models.ClientServer.Assets;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.Common;

namespace UIManaging.Pages.LevelEditor.Selection;

/// <summary>The voice filters; a tap lets a spoken sample be heard through the chosen one.</summary>
public class VoiceFilterAssetSelector : MainAssetSelectorModel
{
    private const string SAMPLE_CLIP_PATH = "AudioMixers/TestingVoice";

    private readonly MetadataStartPack _metadata;
    private readonly AudioSourceManager _audioSourceManager;
    private readonly Func<bool> _allowNoVoiceEffectDelegate;
    /// <summary>
    /// Loaded when the first sample is played and then reused.
    /// </summary>
    private AudioClip? _sampleClip;

    public VoiceFilterAssetSelector(
        string displayName, ICategory[] categories, MetadataStartPack metadata, AudioSourceManager audioSourceManager,
        Func<bool> allowNoVoiceEffectDelegate)
        : base(displayName, new SingleItemAssetSelectionHandler(1, canRefreshSelection: false), categories)
    {
        _metadata = metadata;
        _audioSourceManager = audioSourceManager;
        _allowNoVoiceEffectDelegate = allowNoVoiceEffectDelegate;
        // Bound to the user's choice, so that marking an event's filter plays nothing through this
        // path.
        OnSelectedItemChangedByUserEvent += PlaySample;
    }

    public override DbModelType AssetType => DbModelType.VoiceFilter;

    public bool PlaySampleOnSelected { get; set; } = true;

    public bool AllowNoVoiceEffect => _allowNoVoiceEffectDelegate();

    public void PlaySample(AssetSelectionItemModel model)
    {
        if (!PlaySampleOnSelected) return;

        // Quick taps would else speak over each other.
        var source = _audioSourceManager.CharacterAudioSource;
        source.Stop();
        // Each voice that is played sets its own volume; the last one may have been mute.
        source.Volume = 1;
        source.PlayOnce(_sampleClip ??= Resources.Load<AudioClip>(SAMPLE_CLIP_PATH)!);
    }

    public override Task DownloadInitialPage(long categoryId, bool force = false, CancellationToken token = default)
    {
        // The category, the force flag and the token make no difference, as the whole list is
        // built at once.
        SetupVoiceFilters();
        return Task.CompletedTask;
    }

    public override void SetSelectedItemsAsInEvent(
        ILevelManager levelManager, Event? @event, IDataFetcher? dataFetcher = null, bool silent = false)
    {
        // An event may be shown before the panel was ever opened, so the entries must be made
        // before one is selected.
        SetupVoiceFilters();
        ReplaceSelection(GetVoiceFilterId(@event), silent);
    }

    public override bool AreSelectedItemsAsInEvent(ILevelManager levelManager, Event @event)
    {
        var filterId = GetVoiceFilterId(@event);
        // A hidden entry cannot be chosen, so an event that uses it counts as matching, whatever
        // is selected.
        if (AllItems.Find(item => item.ItemId == filterId) is { HideOnInitialize: true }) return true;
        // Asks for a selected entry first; comparing the ids alone would make a missing selection
        // equal to a missing filter.
        return SelectedItem is { } selected && selected.ItemId == filterId;
    }

    private static long? GetVoiceFilterId(Event? @event) =>
        @event?.GetTargetCharacterController()?.GetCharacterControllerFaceVoiceController()?.VoiceFilterId;

    private void SetupVoiceFilters()
    {
        // Sorted before the index is given, so the filter with the lowest SortOrder gets 0 and is
        // the one hidden below.
        if (AllItems.Count == 0) AddItems(_metadata.VoiceFilters.OrderBy(filter => filter.SortOrder).Select(MakeItem), initial: true);

        // The first one stands for no effect.
        if (AllItems.Count > 0) AllItems[0].HideOnInitialize = !AllowNoVoiceEffect;
    }

    private AssetSelectionVoiceFilterModel MakeItem(VoiceFilterFullInfo filter, int index) =>
        new(index, CatalogueItems.RESOLUTION, filter, CatalogueItems.NameOf(_metadata.VoiceFilterCategories, filter.VoiceFilterCategoryId));
}
