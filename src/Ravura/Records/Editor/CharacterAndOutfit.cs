using Ravura.Models.ClientServer.Assets;

namespace Models;

/// <summary>A character in an outfit; without one it wears its own clothes. Two are the same when their ids are.</summary>
public readonly record struct CharacterAndOutfit(CharacterFullInfo Character, OutfitFullInfo? Outfit)
{
    public bool Equals(CharacterAndOutfit other) => Character.Id == other.Character.Id && Outfit?.Id == other.Outfit?.Id;

    public override int GetHashCode() => unchecked((Character.Id.GetHashCode() * 397) ^ (Outfit?.Id.GetHashCode() ?? 0));
}
