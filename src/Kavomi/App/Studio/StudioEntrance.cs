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
        var ravura = await Task.Run(BackendLauncher.Current.OpenAsync);
        var login = await ravura.LoginToLastSavedUserAsync();
        if (!login.IsSuccess)
            login = await ravura.LogInAsync(new UsernameAndPasswordCredentials
            {
                Username = _sampleUser, Email = _sampleUser, Password = _password,
            }, savePassword: false);
        if (!login.IsSuccess)
        {
            Log.Error($"Nobody could be signed in: {login.ErrorMessage}");
            return;
        }

        AppEntryContext.Current.UseBackend(ravura);
        var entrance = SceneObject.Scene;
        World.Current.Scenes.Load(_scene);
        World.Current.Scenes.Unload(entrance);
    }
}
