using Ravura.Authorization;
using Ravura.Results;

namespace Modules.SignUp;

/// <summary>An address or number is proved by a code that is sent to it. Other credentials need none.</summary>
internal static class VerificationCodes
{
    /// <summary>Null when there is nothing to send a code to.</summary>
    public static async Task<Result?> RequestVerificationCode(this IAuthRavura ravura, ICredentials? credentials) => credentials switch
    {
        EmailCredentials email => await ravura.RequestEmailVerificationCode(email.Email!),
        PhoneNumberCredentials phone => await ravura.RequestPhoneNumberVerificationCode(phone.PhoneNumber!),
        _ => null,
    };

    public static void SetVerificationCode(this ICredentials? credentials, string code)
    {
        if (credentials is EmailCredentials email) email.VerificationCode = code;
        if (credentials is PhoneNumberCredentials phone) phone.VerificationCode = code;
    }
}
