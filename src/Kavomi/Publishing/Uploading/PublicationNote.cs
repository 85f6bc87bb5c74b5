using System.Globalization;
using Engine.Files;

namespace UIManaging.Pages.PublishPage;

/// <summary>Remembers beyond the program's end which video its maker believes to be on its way to the others.</summary>
public sealed class PublicationNote(IAuthRavura ravura)
{
    public long? LevelId
    {
        get => long.TryParse(Preferences.Current.GetString(Key), CultureInfo.InvariantCulture, out var id) ? id : null;
        set
        {
            if (value is { } id) Preferences.Current.Set(Key, id.ToString(CultureInfo.InvariantCulture));
            else Preferences.Current.Delete(Key);
        }
    }

    private string Key => $"VideoOnItsWay.{ravura.Profile?.GroupId}";
}
