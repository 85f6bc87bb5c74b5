using LocalServer.Levels;
using LocalServer.People;
using LocalServer.Web;
using Ravura.Models.ClientServer.Level.Full;

namespace LocalServer.Economy;

/// <summary>The scenes that tasks begin with.</summary>
public class TaskScenes(TaskBook tasks, LevelStore levels, LevelReader reader, PeopleStore people, Caller caller)
{
    public LevelFullData Read(long taskId)
    {
        var plan = tasks.Get(taskId).Plan;
        var level = levels.Get(plan.LevelId ?? throw Refusal.NotFound("This task's scene"));
        level.SchoolTaskId = taskId;
        if (!plan.HasOpenCharacter) CastCaller(level);

        var scene = reader.Complete(level);
        // The client lets the player choose who takes a part that has no character.
        if (plan.HasOpenCharacter) scene.Characters.RemoveAt(0);
        return scene;
    }

    /// <summary>The lead is played by the caller's own character, in its own clothes.</summary>
    private void CastCaller(LevelFullInfo level)
    {
        var actors = level.Event.SelectMany(e => e.CharacterController).ToArray();
        if (people.Get(caller.Id).MainCharacterId is not { } own || actors.Any(actor => actor.CharacterId == own)) return;

        var lead = actors[0].CharacterId;
        foreach (var actor in actors.Where(actor => actor.CharacterId == lead)) (actor.CharacterId, actor.OutfitId) = (own, null);
    }
}
