namespace Modules.LevelManaging.Editing;

/// <summary>How characters stand who share a spawn position. The values are the ids of the catalogue's formations.</summary>
public enum FormationType
{
    Single = 1,
    DuoForward = 2,
    DuoStory = 3,
    DuoDuel = 4,
    TrioLine = 5,
    TrioStory = 6,
    TrioDance = 7,
    TrioDuel = 8,
    TrioQueue = 9,
}

public static class FormationTypesExtensions
{
    public static long GetId(this FormationType type) => (long)type;
}
