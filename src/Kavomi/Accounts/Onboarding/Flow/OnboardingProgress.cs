using Common;
using Modules.TempSaves.Manager;

namespace Modules.UserScenarios.Implementation.Onboarding;

/// <summary>How far a new user has come. It is kept with the login to the unfinished account, until the sign-up has ended.</summary>
public sealed class OnboardingProgress(IRavura ravura, TempFileManager files)
{
    /// <summary>Whether the signed-in user has yet to finish signing up.</summary>
    public bool Exists => ravura.IsLoggedIn && files.FileExists(FilePath);

    private string FilePath => Constants.Onboarding.CONTEXT_LOCAL_FILE_PATH + ravura.Profile?.Id;

    public OnboardingContext? Load() => Exists ? files.GetData<OnboardingContext>(FilePath) : null;

    public void Save(OnboardingContext context)
    {
        files.SaveDataLocally(context, FilePath);
        ravura.SaveSignUpToken();
    }

    public void Remove() => files.RemoveTempFile(FilePath);
}
