/*
 * Setup settles the kind of remix, through a popup or as Simple when the AI feature is off. Then
 * the user selects a universe, and only after that the level is fetched under the loading popup
 * and given to the scenario manager. The cancel callback travels along the whole chain, because
 * the user can turn back at several points and the caller has to learn of it.
 */
using Common;
using Common.RavuraAdapter;
using Extensions;
using Modules.UniverseManaging;
using Modules.UserScenarios.Common;
using Ravura.Models.ClientServer.StartPack.Metadata;
using Ravura.Models.VideoServer;
using UIManaging.Localization;
using UIManaging.Pages.LevelEditor;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;
using UIManaging.SnackBarSystem;

namespace UIManaging.Common;

public enum RemixType
{
    /// <summary>The level as it was published.</summary>
    Simple = 0,
    Shuffled = 1,
}

/// <summary>Fetches the level of a video and hands it to the remix flow.</summary>
public sealed class RemixLevelSetup(
    PopupManager popupManager, IRavura ravura, SnackBarHelper snackBarHelper, ILevelService levelService, IScenarioManager scenarioManager,
    LoadingOverlayLocalization loadingTexts, IUniverseManager universeManager, IEditorSettingsProvider editorSettings)
{
    public void Setup(Video video, Action? onRemixCanceled = null)
    {
        // Checked before anything is shown; Remix relies on it later when it reads LevelId without
        // a test of its own.
        if (video.LevelId is null) throw new InvalidOperationException($"Can't remix video which has no level. Video id: {video.Id}");

        if (!Constants.Features.AI_REMIX_ENABLED)
        {
            ChooseUniverse(video, RemixType.Simple, onRemixCanceled);
            return;
        }

        popupManager.ShowPopup(new RemixOptionsPopupConfiguration
        {
            OnSimpleRemixChosen = () => ChooseUniverse(video, RemixType.Simple, onRemixCanceled),
            OnShuffledRemixChosen = () => ChooseUniverse(video, RemixType.Shuffled, onRemixCanceled),
            OnCancelled = onRemixCanceled,
        });
    }

    private void ChooseUniverse(Video video, RemixType type, Action? onRemixCanceled) =>
        universeManager.SelectUniverse(universe => Remix(video, type, universe, onRemixCanceled), onRemixCanceled);

    private async void Remix(Video video, RemixType type, Universe universe, Action? onRemixCanceled)
    {
        try
        {
            var result = await popupManager.FetchForStage(loadingTexts, () => Fetch(video.LevelId!.Value, type));
            if (result.Level is { } level)
            {
                // From here on the scenario holds the cancel callback. The return keeps it from
                // being invoked below as well, while the finally block still closes the loading
                // popup.
                scenarioManager.ExecuteLevelRemixing(universe, level, video.Id, onRemixCanceled, video.MainTemplate?.Id);
                return;
            }

            await TellWhyNot(video, result.AreAssetsGone);
            onRemixCanceled?.Invoke();
        }
        catch (OperationCanceledException)
        {
            onRemixCanceled?.Invoke(); // the user no longer waits
        }
        finally
        {
            // Runs after success, failure and cancellation alike, so the loading popup doesn't
            // outlast the fetch.
            popupManager.ClosePopupByType(PopupType.Loading);
        }
    }

    /// <summary>
    /// The flow needs the settings at once: while it waited for them nothing would cover the feed, and the user could turn to another video.
    /// </summary>
    private async Task<LevelResult> Fetch(long levelId, RemixType type)
    {
        // Started before the level is requested and awaited after it, so the two waits overlap.
        // With 2 s for the settings and 3 s for the level, the whole takes about 3 s, not 5.
        var settings = editorSettings.GetRemixEditorSettings();
        var level = await (type == RemixType.Shuffled ? levelService.GetShuffledLevelAsync(levelId) : levelService.GetLevelAsync(levelId));
        if (level.IsSuccess) await settings.WaitWithoutThrowing(CancellationToken.None); // the flow tells what is wrong with them
        return level;
    }

    private async Task TellWhyNot(Video video, bool areAssetsGone)
    {
        if (areAssetsGone)
        {
            snackBarHelper.ShowAssetInaccessibleSnackBar();
            return;
        }

        // The video is requested anew, and the message is built from that answer rather than from
        // the failed request for the level.
        snackBarHelper.ShowVideoFailure(await ravura.GetVideoAsync(video.Id), Terms.Current.Get("VIDEO_GONE_CANNOT_REMIX"));
    }
}
