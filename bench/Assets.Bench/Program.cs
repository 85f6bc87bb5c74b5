/*
 * Measures how far loading one place and three characters stretches a frame, as a multiple of an
 * ordinary frame. Run fetches the data and adds a frame hook that appends times to a shared list;
 * Step clears that list, steps the program and returns a copy. Measure unloads the assets, loads
 * the place and then its characters, and returns the longest and the median frame. The medians
 * over the runs give the reported ratio, and the exit code tells whether TryRun returned true.
 */
using System.Diagnostics;
using Kavomi.Walk;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.LevelManaging.Assets;
using Ravura.Models.ClientServer.Assets;

// The longest frame while a place with three characters is loaded again from the disk caches.
// dotnet run --project bench/Assets.Bench
return new LoadingWalk().TryRun() ? 0 : 1;

internal sealed class LoadingWalk : Walk
{
    private const int RUNS = 7;
    private const int ORDINARY_FRAMES = 20;

    private readonly Stopwatch _frame = new();
    private readonly List<double> _frames = [];

    protected override void Run() => VisitAs("sunny", user =>
    {
        var place = user.Await(user.Get<IRavura>().GetSetLocationAsync(1)).Model!;
        var cast = user.Await(user.Get<IRavura>().GetCharacters([10, 12, 1011])).Models!;
        user.Pages!.CurrentPage!.SceneObject.SetActive(false);
        user.World.Frame.Add(Enum.GetValues<FramePhase>()[^1], () => _frames.Add(_frame.Elapsed.TotalMilliseconds));

        // One run more than RUNS is made and the first dropped, since it may still fill the caches
        // that the others read.
        var runs = Enumerable.Range(0, RUNS + 1).Select(_ => Measure(user, place, cast)).Skip(1).ToArray();
        var (longest, ordinary) = (Median(runs.Select(run => run.Longest)), Median(runs.Select(run => run.Ordinary)));
        Report($"the longest frame ({longest:F0} ms) against an ordinary one ({ordinary:F0} ms)", longest / ordinary, 3);
    });

    private (double Longest, double Ordinary) Measure(User user, SetLocationFullInfo place, CharacterFullInfo[] cast)
    {
        var assets = user.Get<IAssetManager>();
        assets.UnloadAll();
        user.Get<Modules.KavomiUMA.AvatarHelper>().UnloadAllUmaBundles();
        Step(user, 2);

        assets.Load(place, loaded =>
        {
            foreach (var (index, character) in cast.Index())
            {
                var args = new CharacterLoadArgs { Layer = Layers.Find($"Character{index}") };
                // The cast counts from 0 but the positions used start at 1: the third character,
                // index 2, takes position 3.
                var position = place.CharacterSpawnPosition[index + 1];
                assets.Load(character, args, asset => ((ISetLocationAsset)loaded).Attach(position, (ICharacterAsset)asset));
            }
        });
        var longest = 0.0;
        while (assets.IsLoadingAssets()) longest = Math.Max(longest, Step(user, 1)[0]);

        // The first frames hand the new meshes to the graphics device.
        return (Math.Max(longest, Step(user, 2).Max()), Median(Step(user, ORDINARY_FRAMES)));
    }

    private double[] Step(User user, int count)
    {
        _frames.Clear();
        for (var i = 0; i < count; i++)
        {
            _frame.Restart();
            user.Step();
        }

        return [.. _frames];
    }
}
