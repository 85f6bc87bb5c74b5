using Engine.Files;

namespace UIManaging.Pages.PublishPage;

/// <summary>Remembers beyond the program's end which video its maker believes to be on its way to the others.</summary>
public sealed class PublicationNote(IAuthRavura ravura)
{
    public long? LevelId
    {
        get => Preferences.Current.GetLong(Key);
        set
        {
            if (value is { } id) Preferences.Current.Set(Key, id);
            else Preferences.Current.Delete(Key);
        }
    }

    private string Key => $"VideoOnItsWay.{ravura.Profile?.GroupId}";
}
