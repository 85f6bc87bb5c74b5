/*
 * Offers the user's own sounds and the trending ones on two tabs, with a button to upload another.
 * Initializing makes a new model for each list, and showing the content sets up the tabs and opens
 * the user's own; a list is initialized only once its tab is shown. Uploads and renames are put
 * straight into the model of own sounds, the first through the button's event and the second
 * through the event bus. Cleanup ends the bus subscription and resets both models.
 */
using Ravura.Models.ClientServer.Assets;
using UIManaging.Common.Abstract.Tabs;

namespace UIManaging.Pages.MusicSelection;

/// <summary>The user's own sounds and those of others. Both lists keep their pages between visits.</summary>
public sealed class UploadsCategoryView : MusicViewBase<MusicViewModel>
{
    private const int OWN_SOUNDS_TAB_INDEX = 0;
    private const int PUBLIC_SOUNDS_TAB_INDEX = 1;

    [Expected] private TabsManagerView _tabsManagerView = null!;
    [Expected] private SceneObject _ownSoundsView = null!;
    [Expected] private UserSoundDeployButton _deployButton = null!;
    [Expected] private UserSoundsList _userSoundsList = null!;
    [Expected] private TrendingUserSoundsList _trendingUserSoundsList = null!;

    [Inject] private IMusicRavura _ravura = null!;

    private UserSoundsListModel _ownSoundsListModel = null!;
    private TrendingUserSoundsListModel _trendingSoundsListModel = null!;

    protected override string Title => Localization.UploadsCategoryHeader;

    protected override void OnCreated()
    {
        _tabsManagerView.TabSelectionCompleted += ShowTab;
        _deployButton.SoundUploaded += OnSoundUploaded;
    }

    protected override void OnInitialized(MusicViewModel model)
    {
        _ownSoundsListModel = new UserSoundsListModel(_ravura);
        _trendingSoundsListModel = new TrendingUserSoundsListModel(_ravura);
        // Ended again in OnCleanUp, so renames reach this view only while its models are in use.
        EventBus<UserSoundUpdatedEvent>.Subscribe(OnSoundRenamed);
    }

    protected override void OnShowContent()
    {
        base.OnShowContent();
        _tabsManagerView.Init(new TabsManagerArgs(
        [
            new TabModel(OWN_SOUNDS_TAB_INDEX, Localization.UploadsMySoundsTab),
            new TabModel(PUBLIC_SOUNDS_TAB_INDEX, Localization.UploadsPublicSoundsTab),
        ]));
        // The first tab is shown directly, without relying on the tabs to report a selection
        // during their setup.
        ShowTab(OWN_SOUNDS_TAB_INDEX);
    }

    protected override void OnCleanUp()
    {
        EventBus<UserSoundUpdatedEvent>.Unsubscribe(OnSoundRenamed);
        _userSoundsList.CleanUp();
        _trendingUserSoundsList.CleanUp();
        _ownSoundsListModel.Reset();
        _trendingSoundsListModel.Reset();
    }

    /// <summary>A list without rows is asked for again, since its first page may have failed.</summary>
    private void ShowTab(int index)
    {
        var isOwn = index == OWN_SOUNDS_TAB_INDEX;
        _ownSoundsView.SetActive(isOwn);
        _trendingUserSoundsList.SceneObject.SetActive(!isOwn);
        if (isOwn && _ownSoundsListModel.ItemModels.Count == 0) _userSoundsList.Initialize(_ownSoundsListModel);
        if (!isOwn && _trendingSoundsListModel.ItemModels.Count == 0) _trendingUserSoundsList.Initialize(_trendingSoundsListModel);
    }

    private void OnSoundUploaded(UserSoundFullInfo sound)
    {
        // The newest sound belongs at the top. Insert ignores one whose id is already listed, so a
        // sound that a loaded page has brought in the meantime does not appear twice.
        _ownSoundsListModel.Insert(0, sound);
        _userSoundsList.Initialize(_ownSoundsListModel);
    }

    private void OnSoundRenamed(UserSoundUpdatedEvent updated)
    {
        // The model has to change before the reload, or the row would be drawn with the old name.
        _ownSoundsListModel.ReplaceOrAdd(updated.UserSoundFullInfo);
        _userSoundsList.Reload();
    }
}
