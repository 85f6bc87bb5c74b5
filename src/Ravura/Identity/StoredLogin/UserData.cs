using Newtonsoft.Json;
using Ravura.Http;

namespace Ravura.Authorization;

/// <summary>A login that is kept until the next run.</summary>
public class UserData
{
    public QMEnvironment QmEnvironment;
    public AuthToken? Token;

    /// <exception cref="InvalidDataException">The text holds no login.</exception>
    /// <exception cref="JsonException">The text is cut off, or something else.</exception>
    internal static UserData Parse(string json) =>
        JsonConvert.DeserializeObject<UserData>(json) is { Token: not null } data && Enum.IsDefined(data.QmEnvironment)
            ? data
            : throw new InvalidDataException("The text holds no login");
}
