/*
 * Supplies the gallery with ready-made popup configurations from the account area. They are built
 * one at a time while the caller enumerates, nothing here shows them, and their texts are literals
 * instead of localized ones.
 */
using Kavomi.Gallery;
using Modules.AccountVerification;
using Modules.AccountVerification.Events;
using Ravura.AccountVerification.Models;
using UIManaging.Pages.AccountVerification;
using UIManaging.Pages.OnBoardingPage;
using UIManaging.PopupSystem;
using UIManaging.PopupSystem.Configurations;

namespace Modules.SignUp;

internal sealed class AccountGallerySamples : IGallerySamples
{
    public IEnumerable<PopupConfiguration> CreatePopups()
    {
        yield return new VerifyUserPopupConfiguration(
            new VerificationMethod(CredentialType.Password), VerificationMethodOperationType.Change);
        yield return new AddLoginMethodConfiguration("maya");
        // ManageAccountPage shows the same popup type, with localized texts, after deleting an
        // account registered with Apple.
        yield return new AlertPopupConfiguration
        {
            PopupType = PopupType.RevokeAppleTokenInstruction,
            Title = "One thing is left",
            Description = "Open the settings of your Apple device and stop using Kavomi there.",
        };
    }
}
