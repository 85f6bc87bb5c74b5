#nullable disable
using Ravura.Models.Common;
using Ravura.Modules.Serialization;

namespace Ravura.Models.ClientServer;

/// <summary>A user as lists and messages show them.</summary>
public class GroupShortInfo
{
    public long Id { get; set; }
    public string Nickname { get; set; }
    public long? MainCharacterId { get; set; }
    public List<FileInfo> MainCharacterFiles { get; set; }
}

/// <summary>The country of a user.</summary>
public class CountryInfo
{
    public long Id { get; set; }
    public string Iso2Code { get; set; }
    public string Iso3Code { get; set; }
    public bool EnableMusic { get; set; }
    [ProtoNewField(1)] public int AgeOfConsent { get; set; }
}

/// <summary>A language that crews can name as theirs.</summary>
public class LanguageInfo
{
    public long Id { get; set; }
    public string Name { get; set; }
    public string IsoCode { get; set; }
    public string Iso2Code { get; set; }
}
