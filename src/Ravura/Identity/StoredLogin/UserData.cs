using Ravura.Http;

namespace Ravura.Authorization;

/// <summary>A login that is kept until the next run.</summary>
public class UserData
{
    public QMEnvironment QmEnvironment;
    public AuthToken? Token;
}
