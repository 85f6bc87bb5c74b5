/*
 * Reads the flow's template from the server and opens the page of videos based on it. Each
 * successful reading is kept in _template, on which a later failed one falls back; without either,
 * the user stays where he is. While a reading runs, hiding the loading popup cancels it. Back
 * follows MoveBack, while joining runs MoveNext through Join, which also tells the user when it
 * fails.
 */
using Extensions;
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using Ravura.Models.ClientServer.Template;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

/// <summary>Shows the videos that were made from the flow's template.</summary>
public sealed class TemplateGridState(
    PageManager pageManager, PopupManager popupManager, IEntitiesRavura ravura, SnackBarHelper snackBars, ScenarioLocalization texts)
        : LevelFlowState
{
    private readonly LatestAttempt _reading = new();

    /// <summary>As last read: the way back from the editor must lead here also without a connection.</summary>
    private TemplateInfo? _template;

    public ITransition? MoveNext { get; set; }
    public ITransition? MoveBack { get; set; }

    public override ScenarioState Type => ScenarioState.TemplateGrid;

    public override ITransition[] Transitions => Filled(MoveNext, MoveBack);

    /// <summary>Whoever led here may have covered the page. Its way out ends the reading.</summary>
    public override async void Run()
    {
        popupManager.PopupHidden += StopReading;
        var result = await ravura.GetEventTemplate(Context.InitialTemplateId!.Value, _reading.Begin());
        // Unsubscribed before the popup is closed below, so that this closing is not taken for the
        // user's wish to stop.
        popupManager.PopupHidden -= StopReading;
        popupManager.ClosePopupByType(PopupType.Loading);
        if (result.IsSuccess) _template = result.Model;
        if (result.IsError) Log.Error(result.ErrorMessage ?? "");

        // A template from an earlier Run is enough to go on, even after an error. With none, only
        // an error is shown; a reading that ended without one returns silently.
        if (_template is not { } template)
        {
            if (result.IsError) snackBars.ShowFailSnackBar(texts.StartFailed);
            return;
        }

        pageManager.MoveNext(new VideosBasedOnTemplatePageArgs
        {
            TemplateInfo = template,
            TemplateName = template.Title,
            UsageCount = template.UsageCount,
            OnBackButtonRequested = () => Follow(MoveBack),
            OnJoinTemplateRequested = Join,
        });
    }

    /// <summary>
    /// Returns a task, unlike Follow, so the page can wait until the transition has run. Cancelling
    /// is only logged, while other failures also show a snack bar.
    /// </summary>
    private async Task Join()
    {
        try
        {
            await MoveNext!.Run();
        }
        catch (OperationCanceledException exception)
        {
            Log.Info(exception.Message);
        }
        catch (Exception exception)
        {
            Log.Error(exception.Message);
            snackBars.ShowFailSnackBar(texts.StartFailed);
        }
    }

    private void StopReading(PopupType popup)
    {
        // Other popups may close during the reading without ending it.
        if (popup == PopupType.Loading) _reading.Cancel();
    }
}
