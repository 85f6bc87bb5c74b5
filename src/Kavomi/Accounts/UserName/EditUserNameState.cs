/*
 * Runs the rename flow's name page and its end. EditUserNameState opens the page, asks for
 * confirmation where needed and hands the chosen name on in EditNameContext.SelectedName.
 * MoveNextFromEditNameStateTransition then leads either to AddLoginMethodState or to
 * SaveAndExitTransition, which requests the change and reports the outcome in a snack bar, before
 * ExitEditUserNameState leaves the flow's pages. The name is not saved before
 * SaveAndExitTransition, so whoever stops earlier keeps his old one.
 */
using Modules.UserScenarios.Common;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.Pages.Common.UsersManagement;
using UIManaging.PopupSystem;
using UIManaging.SnackBarSystem;

namespace Modules.UserScenarios.Implementation.EditUserName;

public sealed class EditUserNameState(
    PageManager pageManager, LocalUserDataHolder localUser, PopupManagerHelper popupManagerHelper, EditUsernameLocalization localization)
    : StateBase<EditNameContext>, IResolvable
{
    private EditUsernamePageArgs _args = null!;

    public ITransition MoveNext { get; set; } = null!;

    public override ScenarioState Type => ScenarioState.EditUserName;

    public override ITransition[] Transitions => [MoveNext];

    public override void Run()
    {
        // Takes SelectedName and not OriginalName, so that a name picked earlier in the flow is
        // there again if this state runs once more.
        _args = new EditUsernamePageArgs(Context.SelectedName) { UpdateRequested = OnUpdateRequested };
        pageManager.MoveNext(_args, new PageTransitionArgs { SaveCurrentPageToHistory = true, HidePreviousPageOnOpen = true });
    }

    /// <summary>Who logs in by name must know that he needs the new one from now on.</summary>
    private void OnUpdateRequested(string username)
    {
        if (!localUser.HasSetupCredentials) UpdateUsername(username);
        else popupManagerHelper.ShowDialogPopup(
            localization.ConfirmTitle, localization.ConfirmDescription,
            localization.ConfirmNo, null,
            localization.ConfirmYes, () => UpdateUsername(username));
    }

    /// <summary>
    /// Saving must be set by the time the user confirms. It gets the work as a function, not as a
    /// running task, so the transition starts only when Saving calls it.
    /// </summary>
    private void UpdateUsername(string username) => _args.Saving!(() =>
    {
        // Must come before MoveNext, because SaveAndExitTransition reads the name from the
        // context.
        Context.SelectedName = _args.Name = username;
        return MoveNext.Run();
    });
}

/// <summary>Saves the name at once, or lets the user first add a way to log in.</summary>
public sealed class MoveNextFromEditNameStateTransition(ITransition[] subTransitions, LocalUserDataHolder localUser)
    : SwitchTransitionBase<EditNameContext>(subTransitions)
{
    protected override Task UpdateContext()
    {
        // Read when the user moves on, not when the flow is set up. The value has to match the To
        // of one of the subTransitions: SaveAndExitTransition for a user with credentials, the way
        // into AddLoginMethodState for one without.
        Destination = localUser.HasSetupCredentials ? ScenarioState.ExitEditingUserName : ScenarioState.AddLoginMethod;
        return Task.CompletedTask;
    }
}

public sealed class SaveAndExitTransition(
    LocalUserDataHolder localUser, SnackBarHelper snackBarHelper, EditUsernameLocalization localization)
    : TransitionBase<EditNameContext>, IResolvable
{
    public override ScenarioState To => ScenarioState.ExitEditingUserName;

    protected override Task UpdateContext() => Task.CompletedTask;

    protected override async Task OnRunning()
    {
        // An unchanged name needs neither a request nor a message; To still names the exit state.
        if (Context.SelectedName == Context.OriginalName) return;

        var result = await localUser.UpdateUserName(Context.SelectedName);
        if (result.IsRequestCanceled) return;

        if (!result.Ok) snackBarHelper.ShowFailSnackBar(localization.UsernameUpdateFailed);
        else snackBarHelper.ShowSuccessDarkSnackBar(
            Context.LoginMethodUpdated ? localization.UsernameAndLoginMethodUpdated : localization.UsernameUpdated);
    }
}

public sealed class ExitEditUserNameState(PageManager pageManager, PopupManager popupManager) : ExitStateBase<EditNameContext>, IResolvable
{
    public override ScenarioState Type => ScenarioState.ExitEditingUserName;

    /// <summary>Who has left while the name was being saved stays where he is.</summary>
    public override void Run()
    {
        var isStillHere = pageManager.IsCurrentPage(PageId.EditUsername) || pageManager.IsCurrentPage(PageId.VerificationPage);
        if (!isStillHere) return;

        // Who has gone back while his code was checked is asked again for a way to log in, which he has now.
        popupManager.ClosePopupByType(PopupType.AddLoginMethod);
        // Goes back to a named page, since the flow may have one or two pages open: from the code
        // page, a single step would only reach the name's page.
        pageManager.MoveBackTo(Context.OpenedFromPage);
    }
}
