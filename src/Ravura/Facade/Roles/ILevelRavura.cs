using Ravura.ClientServer.Level;

namespace Ravura;

/// <summary>Levels and their events.</summary>
public interface ILevelRavura : ILevelService;
