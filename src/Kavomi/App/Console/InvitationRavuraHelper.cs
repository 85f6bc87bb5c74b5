/*
 * Sends invitation requests for the console and writes each outcome to the log. The three requests
 * are async void, so the caller cannot wait for them or see a result: Tell reports success,
 * Complain the reason for a failure.
 */
namespace Kavomi.DeveloperTools;

/// <summary>Lets testers read, change and use invitations without a second account. Answers go to the log.</summary>
public sealed class InvitationRavuraHelper(IInvitationRavura ravura)
{
    public async void GetInvitationCode()
    {
        var result = await ravura.GetInvitationCode();
        if (result.IsSuccess) Tell($"Invitation code is # {result.Model.Code} {result.Model.InvitationGuid}");
        else Complain("Failed to get invitation code", result.ErrorMessage);
    }

    public async void SaveInvitationCode(string code)
    {
        var result = await ravura.SaveInvitationCode(code);
        // The answer repeats the code that was sent, not one from the result.
        if (result.IsSuccess) Tell($"Invitation code has saved # {code}");
        else Complain("Failed to save invitation code", result.ErrorMessage);
    }

    public async void UseInvitationCode(string guid)
    {
        // Checked before the request, so text such as "abc" costs no call and ends with this
        // error.
        if (!Guid.TryParse(guid, out var invitation))
        {
            Log.Error($"[{nameof(InvitationRavuraHelper)}] Failed to parse guid");
            return;
        }

        var result = await ravura.UseInvitationCode(invitation);
        if (result.IsSuccess) Tell($"Invitation code has used # {result.Model.InviterNickName}");
        else Complain("Failed to use invitation code", result.ErrorMessage);
    }

    private static void Tell(string message) => Log.Info($"[{nameof(InvitationRavuraHelper)}] {message}");

    private static void Complain(string what, string? reason) => Log.Error($"[{nameof(InvitationRavuraHelper)}] {what} # {reason}");
}
