using Modules.AccountVerification.Events;
using Modules.AccountVerification.LoginMethods;
using Navigation.Args;
using Navigation.Core;
using UIManaging.Localization;
using UIManaging.SnackBarSystem;

namespace UIManaging.Pages.AccountVerification;

/// <summary>Tells the user how each change of a login method has ended, on the page that shows them all.</summary>
public sealed class VerificationMethodUpdateEventHandler(
    PageManager pageManager,
    SnackBarHelper snackBarHelper,
    AccountVerificationLocalization localization,
    LoginMethodsProvider loginMethodsProvider) : IStartable, IDisposable
{
    public void Initialize() => EventBus<VerificationMethodUpdatedEvent>.Subscribe(Report);

    public void Dispose() => EventBus<VerificationMethodUpdatedEvent>.Unsubscribe(Report);

    /// <summary>Who has left the pages that lead to the change is told where he is.</summary>
    private async void Report(VerificationMethodUpdatedEvent updated)
    {
        var result = updated.Result;
        if (result.IsCanceled) return;

        if (result.IsSuccess && await loginMethodsProvider.ReloadAfterChangeAsync() is { IsRequestCanceled: true }) return;

        if (pageManager.IsCurrentPage(PageId.VerificationPage) || pageManager.IsCurrentPage(PageId.VerificationMethodUpdate))
            pageManager.TryMoveBackTo(PageId.ManageAccountPage, new ManageAccountPageArgs());

        var message = string.IsNullOrEmpty(result.Message) ? localization.GetMethodUpdatedMessage(result) : result.Message;
        if (result.IsSuccess) snackBarHelper.ShowSuccessDarkSnackBar(message);
        else snackBarHelper.ShowFailSnackBar(message);
    }
}
