/*
 * Fetches the template that the flow was started with, then opens a page that lists its videos and
 * hands the user's choice back as a transition. Control leaves only through the two page
 * callbacks: joining follows MoveNext, the back button follows MoveBack. After a failed fetch no
 * page is opened and neither transition is followed.
 */
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.LevelCreation.States;

/// <summary>Shows the videos that were made from the flow's template.</summary>
public sealed class TemplateGridState(
    PageManager pageManager, PopupManager popupManager, IRavura ravura, SnackBarHelper snackBars, ScenarioLocalization texts)
        : LevelFlowState
{
    public ITransition? MoveNext { get; set; }
    public ITransition? MoveBack { get; set; }

    public override ScenarioState Type => ScenarioState.TemplateGrid;

    public override ITransition[] Transitions => Filled(MoveNext, MoveBack);

    public override async void Run()
    {
        var result = await ravura.GetEventTemplate(Context.InitialTemplateId!.Value);
        // The popup is closed before the result is looked at, so that it doesn't stay on screen
        // after a failure either.
        popupManager.ClosePopupByType(PopupType.Loading);
        if (!result.IsSuccess)
        {
            Log.Error(result.ErrorMessage ?? "");
            snackBars.ShowFailSnackBar(texts.StartFailed);
            return;
        }

        pageManager.MoveNext(new VideosBasedOnTemplatePageArgs
        {
            TemplateInfo = result.Model,
            TemplateName = result.Model.Title,
            UsageCount = result.Model.UsageCount,
            OnBackButtonRequested = () => Follow(MoveBack),
            OnJoinTemplateRequested = () => Follow(MoveNext),
        });
    }
}
