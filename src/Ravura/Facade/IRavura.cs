using Ravura.ClientServer.AdTracking;
using Ravura.Services.Crews;

namespace Ravura;

/// <summary>How much the backend client writes about its requests.</summary>
public enum LogLevel
{
    All = 0,
    Information = 1,
    Warning = 2,
    Error = 3,
    Exception = 4,
    None = 5,
}

/// <summary>The whole backend. Callers hold it by the role that they need.</summary>
public interface IRavura :
    IAuthRavura,
    IAccountVerificationRavura,
    IEnvironmentInfo,
    IEnvironmentControl,
    IStorageRavura,
    IRavuraCache,
    IEncryptionRavura,
    IStartPackRavura,
    IClientServerRavura,
    ICharacterBakingRavura,
    IEntitiesRavura,
    IVotingBattlesRavura,
    IVideoRavura,
    ICreatePageRavura,
    IConverterRavura,
    IS2ARavura,
    IContentModerationRavura,
    IAdsRavura,
    ISocialRavura,
    INotificationsRavura,
    ICrewsService,
    IChatRavura,
    IAdTrackingService
{
    string Version { get; }

    /// <summary>Time between two pings on an open connection; a change holds for new connections.</summary>
    TimeSpan PingFrequency { get; set; }

    /// <summary>How long the answer to a ping may take.</summary>
    TimeSpan Timeout { get; set; }

    LogLevel LogLevel { get; set; }

    /// <summary>Changes with every logout.</summary>
    Guid SessionId { get; }

    /// <summary>Another client takes its place: all requests of this one are cancelled from now on, and none signs anybody in.</summary>
    void Close();
}
