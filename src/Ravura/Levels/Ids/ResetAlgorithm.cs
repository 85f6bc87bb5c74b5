using Ravura.Models.Common;

namespace Extensions;

/// <summary>Clears ids, so that the server takes an entity for a new one.</summary>
public abstract class ResetAlgorithm
{
    public abstract void Reset(IEntity entity);
}

/// <summary>Clears the entity's own id and nothing else.</summary>
public class SimplestResetMainIdAlgorithm : ResetAlgorithm
{
    public override void Reset(IEntity entity) => entity.Id = 0;
}
