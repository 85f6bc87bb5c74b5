using Common.Backend;
using Engine.Files;

namespace Modules.SignUp;

/// <summary>Whether new accounts can be made now. A marker file on the public storage closes the registration.</summary>
public sealed class SignUpAvailabilityService(IEnvironmentInfo ravura)
{
    private static readonly TimeSpan PATIENCE = TimeSpan.FromSeconds(10);

    private bool? _canSignUp;

    /// <exception cref="HttpRequestException">The storage did not answer.</exception>
    public async Task<bool> CanSignUp()
    {
        if (_canSignUp is { } known) return known;

        var address = $"{BackendLauncher.Current.Settings.RegistrationBucket}Registration/{ravura.Environment}/block_registration";
        using var request = new WebRequest(address) { SilenceLimit = PATIENCE };
        await request.Send().Completion!;
        if (request.Error == WebRequestError.Connection) throw new HttpRequestException(request.ErrorText);

        _canSignUp = !request.IsSuccess;
        return _canSignUp.Value;
    }
}
