using Ravura.VideoServer;

namespace Ravura;

/// <summary>Everything about published videos.</summary>
public interface IVideoRavura : IVideoServer, IVideoReportService;
