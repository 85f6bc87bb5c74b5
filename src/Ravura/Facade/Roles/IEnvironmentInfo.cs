using Ravura.Authorization;
using Ravura.Results;

namespace Ravura;

public interface IEnvironmentInfo
{
    /// <summary>The environment of the stored login, if there is one.</summary>
    QMEnvironment? LastLoggedEnvironment { get; }

    QMEnvironment Environment { get; }
}

public interface IEnvironmentControl
{
    /// <exception cref="InvalidOperationException">Somebody is logged in.</exception>
    void ChangeEnvironment(QMEnvironment next);

    Task<ArrayResult<EnvironmentCompatibilityResult>> GetEnvironmentsCompatibilityData();
}
