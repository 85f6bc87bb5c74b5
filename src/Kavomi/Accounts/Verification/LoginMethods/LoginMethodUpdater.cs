/*
 * Starts the work on a login method, by a route that depends on the operation and the type.
 * BeginAsync removes a method directly, asks the credentials handler for an identity to link, or
 * opens the update page for a password, address or number. Removing and linking end in Complete,
 * which posts a VerificationMethodUpdatedEvent for success and failure alike; a removal whose
 * request is canceled and a sign-in that the user gives up post nothing. Opening the page posts
 * nothing here either.
 */
using Modules.AccountVerification.Events;
using Modules.AccountVerification.Providers;
using Navigation.Args;
using Navigation.Core;
using Ravura.AccountVerification.Models;

namespace Modules.AccountVerification.LoginMethods;

/// <summary>Begins to add, change or remove a login method, once nothing is in the way any more.</summary>
public sealed class LoginMethodUpdater(AccountVerificationService service, ICredentialsHandler credentialsHandler, PageManager pageManager)
{
    /// <summary>
    /// True while a sign-in or the adding after it is under way, so that a second tap does not
    /// start another.
    /// </summary>
    private bool _isLinking;

    public async Task BeginAsync(IVerificationMethod method, VerificationMethodOperationType operationType)
    {
        // Remove is checked first, because a linkable type would otherwise be linked again instead
        // of removed.
        if (operationType == VerificationMethodOperationType.Remove) await RemoveAsync(method);
        else if (method.Type.IsLinkable()) await LinkAsync(method.Type);
        else OpenPage(method, operationType);
    }

    private static void Complete(VerificationMethodUpdateResult result) =>
        EventBus<VerificationMethodUpdatedEvent>.Post(new VerificationMethodUpdatedEvent(result));

    private async Task RemoveAsync(IVerificationMethod method)
    {
        var result = await service.RemoveVerificationMethodAsync(method);
        if (result.IsRequestCanceled) return;

        if (result.IsError) Log.Error($"Failed to remove {method.Type}: {result.ErrorMessage}");
        // Posted after a failure too, with IsSuccess false, so that listeners learn of both
        // outcomes; the error text itself goes only to the log.
        Complete(new VerificationMethodUpdateResult(method.Type, VerificationMethodOperationType.Remove, result.IsSuccess));
    }

    /// <summary>Who gives up also leaves the code page on the way: its code has been used up.</summary>
    private async Task LinkAsync(CredentialType type)
    {
        if (_isLinking) return;

        _isLinking = true;
        try
        {
            var request = await credentialsHandler.RequestCredentialsAsync();
            if (request.IsError) Log.Error($"[{credentialsHandler.GetType().Name}] Failed to request {type}: {request.ErrorMessage}");
            // An error is not a cancellation: it goes on to AddIdentityAsync with null Credentials
            // and comes out as a failed Add. Only a user who gave up gets to the branch below.
            if (!request.IsCanceled) Complete(await AddIdentityAsync(type, request));
            else if (pageManager.IsCurrentPage(PageId.VerificationPage)) pageManager.MoveBack();
        }
        finally
        {
            // Reset even when the request throws, or no identity could be linked any more through
            // this object.
            _isLinking = false;
        }
    }

    /// <summary>
    /// Tells the server of the identity, or turns a missing one into a failure without asking it.
    /// The operation is Add whatever BeginAsync was given, since an identity can only be linked.
    /// </summary>
    private async Task<VerificationMethodUpdateResult> AddIdentityAsync(CredentialType type, CredentialsRequestResult request)
    {
        if (request.Credentials is null)
            return new VerificationMethodUpdateResult(type, VerificationMethodOperationType.Add, IsSuccess: false);

        var result = await service.AddVerificationMethodAsync(AccountVerificationService.ToVerificationMethodModel(request.Credentials));
        return VerificationMethodUpdateResult.Of(result, type, VerificationMethodOperationType.Add);
    }

    /// <summary>A code page on the way is not kept: its code has been used up.</summary>
    private void OpenPage(IVerificationMethod method, VerificationMethodOperationType operationType) => pageManager.MoveNext(
        new VerificationMethodUpdatePageArgs(method, operationType),
        new PageTransitionArgs
        {
            SaveCurrentPageToHistory = !pageManager.IsCurrentPage(PageId.VerificationPage),
            HidePreviousPageOnOpen = true,
        });
}
