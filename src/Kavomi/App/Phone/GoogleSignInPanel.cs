/*
 * Turns an address typed by the user into an account of this device. AskAsync puts the last
 * address in the field and waits; Continue tidies and checks what was typed and answers only with
 * a usable address, for which GoogleAccountsFile then finds or makes the token.
 */
using Engine.Device;
using UIManaging.Localization;

namespace Kavomi.Phone;

/// <summary>Asks for an account at Google, and offers the one that was used last.</summary>
public sealed class GoogleSignInPanel : PhonePanel<string?>
{
    [Expected] private InputField _email = null!;
    [Expected] private FieldFrame _frame = null!;

    protected override string? NoChoice => null;

    public async Task<GoogleAccount?> AskAsync()
    {
        // Throws an IOException for a damaged file, before the panel opens.
        var accounts = GoogleAccountsFile.Open();
        _email.Text = accounts.LastUsed;
        _frame.Problem = "";
        var answer = OpenAsync();
        _email.Select();
        return await answer is { } email ? accounts.Use(email) : null;
    }

    public void Continue()
    {
        var email = _email.Text.Trim().ToLowerInvariant();
        // Needs something on both sides of the first @: "a@b" passes with 1 < 2, "a@" fails with 1
        // < 1.
        if (email.IndexOf('@') is > 0 and var at && at < email.Length - 1) Answer(email);
        else _frame.Problem = Terms.Current.Get("GOOGLE_SIGN_IN_NO_ADDRESS");
    }
}
