using Models;
using Ravura.Models.ClientServer.Level;
using Ravura.Models.ClientServer.Level.Full;

namespace Common.ModelsMapping;

/// <summary>Converts levels between the form of the server and that of the editor.</summary>
public interface IMapper
{
    /// <summary>Captions, takes, photos and clips are shared with the source, not copied.</summary>
    Level Map(LevelFullData levelFullData);

    /// <summary>A draft as lists show it: with the id and the files of its first event only.</summary>
    Level Map(LevelShortInfo dto);

    LevelFullInfo Map(Level level);
}

public class Mapper(LevelToLevelFullInfoMapper toServer, LevelFullDataToLevelMapper toEditor) : IMapper
{
    public Level Map(LevelFullData levelFullData) => toEditor.Map(levelFullData);

    public Level Map(LevelShortInfo dto) => new()
    {
        Id = dto.Id,
        CreatedTime = dto.CreatedTime,
        Event = [new Event { Id = dto.FirstEventId, Files = dto.FirstEventFiles }],
    };

    public LevelFullInfo Map(Level level) => toServer.Map(level);
}
