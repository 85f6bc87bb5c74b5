using Ravura.ClientServer.CreatePage;
using Ravura.VideoServer;

namespace Ravura;

/// <summary>Everything about published videos.</summary>
public interface IVideoRavura : IVideoServer, IVideoReportService;

/// <summary>Ideas for new videos.</summary>
public interface ICreatePageRavura : ICreatePageService;
