/*
 * Runs an endless routine that returns characters, every 2.5 seconds, to the local position and
 * rotation they had when SetupRestarting was called. A new spawn formation or an arrangement
 * reported by EventChanges sets it up again, so that the new places are recorded. It goes on until
 * StopRestarting is called.
 */
using System.Collections;
using System.Numerics;
using Modules.LevelManaging.Assets;

namespace Modules.LevelManaging.Editing.Players.AssetPlayers;

/// <summary>Puts walking characters back where they started, again and again, while the user prepares a take.</summary>
internal sealed class AnimationRestarter(IEventEditor eventEditor, EventChanges changes)
{
    private const float RESTARTING_INTERVAL = 2.5f;

    private ICharacterAsset[] _characters = [];
    private Routine? _routine;

    public void SetupRestarting(ICharacterAsset[] characters)
    {
        // Leaves one routine and one set of handlers, or two loops could pull the characters to
        // different places.
        StopRestarting();
        _characters = characters;
        // This query is lazy; the spread below reads it at once, so the routine keeps the places
        // of this moment and not those walked to later.
        var starts = characters
            .Select(character => character.SceneObject.Transform)
            .Select(transform => (transform, transform.LocalPosition, transform.LocalRotation));
        _routine = RoutineSource.Instance.StartRoutine(Restart([.. starts]));
        eventEditor.SpawnFormationChanged += OnSpawnFormationChanged;
        changes.Arranged += StartAnew;
    }

    public void StopRestarting()
    {
        changes.Arranged -= StartAnew;
        eventEditor.SpawnFormationChanged -= OnSpawnFormationChanged;
        _routine?.Stop();
        _routine = null;
    }

    private static IEnumerator Restart((Transform Transform, Vector3 Position, Quaternion Rotation)[] starts)
    {
        while (true)
        {
            yield return Wait.Seconds(RESTARTING_INTERVAL);
            foreach (var (body, position, rotation) in starts.Where(start => start.Transform != null))
            {
                (body.LocalPosition, body.LocalRotation) = (position, rotation);
            }
        }
    }

    private void OnSpawnFormationChanged(long? formationId) => StartAnew();

    /// <summary>Everybody has just been put on a start position, which may be another one.</summary>
    private void StartAnew() => SetupRestarting(_characters);
}
