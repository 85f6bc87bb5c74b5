using Common.ApplicationCore;
using Common.Backend;
using Ravura.Authorization;

namespace Kavomi.Studio;

/// <summary>Signs in whoever used the program last, else a sample user, and leads to a scene that needs a user.</summary>
public sealed class StudioEntrance : Component
{
    [Expected] private string _scene = "";
    [Expected] private string _sampleUser = "";
    [Expected] private string _password = "";

    protected override async void OnStarted()
    {
        try
        {
            AppEntryContext.Current.UseBackend(await LogIn());
        }
        catch (Exception exception)
        {
            // The window would stay empty. Mostly the whole program is open, and has the server's data.
            Console.Error.WriteLine(exception.Message);
            Environment.ExitCode = 1;
            World.Current.Close();
            return;
        }

        var entrance = SceneObject.Scene;
        World.Current.Scenes.Load(_scene);
        World.Current.Scenes.Unload(entrance);
    }

    private async Task<IRavura> LogIn()
    {
        var ravura = await Task.Run(BackendLauncher.Current.OpenAsync);
        var login = await ravura.LoginToLastSavedUserAsync();
        if (!login.IsSuccess)
            login = await ravura.LogInAsync(new UsernameAndPasswordCredentials
            {
                Username = _sampleUser, Email = _sampleUser, Password = _password,
            }, savePassword: false);
        return login.IsSuccess ? ravura : throw new InvalidOperationException($"Nobody could be signed in: {login.ErrorMessage}");
    }
}
