#nullable disable
using Ravura.Models.Common;

namespace Models;

/// <summary>A group, which is how the backend calls a user.</summary>
public class Group : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string NickName { get; set; }
}

/// <summary>A user with their own group and main character.</summary>
public class User : IEntity
{
    public long Id { get; set; }
    public long? MainCharacterId { get; set; }
    public long MainGroupId { get; set; }
}

/// <summary>A country by its ISO code.</summary>
public class Country : IEntity
{
    public long Id { get; set; }
    public string Isoname { get; set; }
    public string DisplayName { get; set; }
}

public class Hashtag
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>An album of the music catalogue.</summary>
public class Album : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>An artist of the music catalogue.</summary>
public class Artist : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
}

/// <summary>The recipe of an avatar.</summary>
public class UmaRecipe : IEntity
{
    public long Id { get; set; }
    public byte[] J { get; set; } // the text of the recipe
    public virtual ICollection<CharacterAndUmaRecipe> CharacterAndUmaRecipe { get; set; } = [];
}

/// <summary>Ties a character to a recipe.</summary>
public class CharacterAndUmaRecipe
{
    public long CharacterId { get; set; }
    public long UmaRecipeId { get; set; }
    public virtual UmaRecipe UmaRecipe { get; set; }
}

/// <summary>A file of an avatar asset.</summary>
public class UmaAssetFile
{
    public long Id { get; set; }
    public string Name { get; set; }
    public virtual ICollection<UmaAssetFileAndEngineAssetType> UmaAssetFileAndEngineAssetType { get; set; } = [];
}

/// <summary>Ties a file to the kind of engine asset that it holds.</summary>
public class UmaAssetFileAndEngineAssetType
{
    public long UmaAssetFileId { get; set; }
    public long EngineAssetTypeId { get; set; }
    public virtual UmaAssetFile UmaAssetFile { get; set; }
    public virtual EngineAssetType EngineAssetType { get; set; }
}

/// <summary>A kind of engine asset.</summary>
public class EngineAssetType : IEntity, INamed
{
    public long Id { get; set; }
    public string Name { get; set; }
    public virtual ICollection<UmaAssetFileAndEngineAssetType> UmaAssetFileAndEngineAssetType { get; set; } = [];
}
