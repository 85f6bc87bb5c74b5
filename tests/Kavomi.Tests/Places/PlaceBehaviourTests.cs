/*
 * Checks how the behaviours of places act inside a running world. Most tests write a small scene
 * as XML, which Load packs into a bundle and opens again, then step the world and look at the
 * components; one opens the sample bundles from the content folder instead. Steps run at the usual
 * 30 a second unless a test puts a FixedTimeSource into the clock to get long frames. The log of
 * the AppWorld is what shows errors, and disposing of that world ends each test.
 */
using System.Numerics;
using System.Reflection;
using System.Text;
using Engine;
using Engine.Rendering;
using Modules.LevelManaging.Assets;
using SharedAssetBundleScripts.Runtime.SetLocationScripts;

namespace Kavomi.Tests.Places;

public sealed class PlaceBehaviourTests : IDisposable
{
    private readonly AppWorld _world = new();

    /// <summary>
    /// Found by reflection, so a new behaviour joins the test without a change here. It must be a
    /// concrete component in the namespace of SpectrumKernel that carries DownloadableAttribute
    /// itself. Types with a member marked as expected are left out, since they can't be asked to do
    /// without it.
    /// </summary>
    public static TheoryData<string> Behaviours => [.. typeof(SpectrumKernel).Assembly.GetTypes()
        .Where(type => type.Namespace == typeof(SpectrumKernel).Namespace && typeof(Component).IsAssignableFrom(type) && !type.IsAbstract)
        .Where(type => type.IsDefined(typeof(DownloadableAttribute), false) && !type.GetMembers(BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.Public)
            .Any(member => member.IsDefined(typeof(ExpectedAttribute))))
        .Select(type => type.Name)];

    /// <summary>
    /// Evaluated anew at each use, so it covers what has been logged up to that moment.
    /// </summary>
    private IEnumerable<string> Errors =>
        _world.Logged.Where(entry => entry.Kind is LogKind.Error or LogKind.Exception).Select(entry => entry.Text);

    public void Dispose() => _world.Dispose();

    [Theory]
    [MemberData(nameof(Behaviours))]
    public void Without_its_references_a_behaviour_does_no_harm(string behaviour)
    {
        // The object carries the behaviour and nothing else, so its references stay unset.
        var scene = Load($"<object is=\"{behaviour}\" />");
        _world.Step(3);
        // After three usual steps, each step now counts as a whole second, which brings out timers
        // and movements that can't cope with long frames.
        World.Current.Clock.Source = new FixedTimeSource(1);
        _world.Step(30);
        // Switching it off and on again also runs what the behaviour does when it is disabled and
        // enabled.
        scene.Roots[0].SetActive(false);
        scene.Roots[0].SetActive(true);
        _world.Step(5);

        // That one tells once what it lacks.
        Assert.DoesNotContain(Errors, error => !error.StartsWith("Missing ParticleSystem!"));
        // With the line above, this allows one error at most, and it has to be the known one. A
        // message repeated in each frame would fail here.
        Assert.InRange(Errors.Count(), 0, 1);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void The_sample_places_live_without_errors(int place)
    {
        // Depends on the sample bundles being in the content folder. The first scene of each
        // bundle is the one that is loaded.
        var bundle = AssetBundle.Open(Path.Combine(WorldSettings.FindContent(), $"files/SetLocationBundle/{place}/MainFile.bundle"));

        Assert.NotNull(bundle.LoadScene(bundle.ScenePaths.First()));
        // Three seconds in usual steps, then 60 steps of a second each.
        _world.Step(90);
        World.Current.Clock.Source = new FixedTimeSource(1);
        _world.Step(60);

        Assert.Empty(Errors);
    }

    [Fact]
    public void Bars_rise_with_the_song_and_sink_in_silence()
    {
        // A tone of 93.75 Hz, four times 23.4375. The bar at index 4 is expected to rise with it,
        // while the one at index 0 stays low.
        var song = PlaySong(frequency: 23.4375f * 4);
        var scene = Load("""
            <object is="SpectrumKernel" />
            <object name="Bars" is="SpectrumVis"><mesh field="_cubes" local-scale="1 0 1" shared-materials="Bar" /><mesh field="_cubes" local-scale="1 0 1" shared-materials="Bar" />
              <mesh field="_cubes" local-scale="1 0 1" shared-materials="Bar" /><mesh field="_cubes" local-scale="1 0 1" shared-materials="Bar" />
              <mesh field="_cubes" local-scale="1 0 1" shared-materials="Bar" /></object>
            """);
        var bars = scene.Find<SpectrumVis>()!.Transform.Children;

        _world.Step(30);
        // The heights are copied now, because bars[4] is read again after the song has stopped.
        var (loud, quiet) = (bars[4].LocalScale.Y, bars[0].LocalScale.Y);
        song.Stop();
        _world.Step(30);

        Assert.InRange(loud, 5, 20);
        Assert.InRange(quiet, 0, 1);
        Assert.InRange(bars[4].LocalScale.Y, 0, 0.01f);
    }

    [Fact]
    public void Cars_wait_at_red_and_never_cross_the_line_in_a_long_frame()
    {
        // The path is 40 long and the cars stop at its point with index 1, at distance 20. At
        // speed 30 a step of 0.3 seconds can cover 9, so a car at 15 could land at 24 without
        // having been near the line in between.
        var scene = Load("""
            <object is="OneWaySemaphoreSystem" first-way-car-lights="#cars" all-people-lights="#people" green-time="4" people-time="4" yellow-time="1" red-time="1" />
            <object id="cars" is="ViewCarSemaphore" />
            <object id="people" is="ViewPeopleSemaphore" />
            <object id="zone" is="SemaphoreMovementSide" car-semaphores="#cars" people-semaphores="#people" />
            <object is="WalkPath" templates="Car" count-on-lane="1" crossing="#zone" stop-point="1">
              <object /><object local-position="0 0 20" /><object local-position="0 0 40" />
            </object>
            """, ("objects/Car.xml", "<template><object is=\"CarAIController\" speed=\"30\" /></template>"));
        var (zone, path) = (scene.Find<SemaphoreMovementSide>()!, scene.Find<WalkPath>()!);
        _world.Step();
        var car = path.Movers[0];
        World.Current.Clock.Source = new FixedTimeSource(0.3);
        var crossings = 0;

        for (var frame = 0; frame < 400; frame++)
        {
            // Taken before the step. The light may change during the step, so a crossing is
            // allowed when the way was free either before or after it.
            var (before, isFree) = (car.Distance, zone.ForwardMoveState);
            _world.Step();
            var hasCrossed = before < 20 && car.Distance > 20;
            Assert.True(!hasCrossed || isFree || zone.ForwardMoveState, "a car went over the line at red");
            if (hasCrossed) crossings++;
        }

        // At least two crossings show that the car comes round again and that the check in the
        // loop had something to check.
        Assert.InRange(crossings, 2, 100);
    }

    [Fact]
    public void A_struck_walker_falls_over_and_another_one_comes()
    {
        // The ground is 1 thick and lies half a unit down, so its top is at height 0. The car
        // stands still with its centre at 13, on the way of the walker, who goes from 0 to 20.
        var scene = Load("""
            <collider size="50 1 50" local-position="0 -.5 0" />
            <object is="WalkPath" templates="Walker" count-on-lane="1"><object /><object local-position="0 0 20" /></object>
            <object name="Car" tag="Car" is="Collider Rigidbody" is-kinematic="true" size="1.6 1.3 3" center="0 .8 0" local-position="0 0 13" />
            """, ("objects/Walker.xml", """
            <template><object id="walker" tag="People" is="Collider Rigidbody Passersby NPCStats" shape="capsule" radius=".2" height="1.3" center="0 .7 0"
              is-kinematic="true" destroy="true" time-to-destroy="3" col="#walker #feel">
              <collider name="Body" is="Rigidbody" is-kinematic="true" shape="capsule" radius=".17" height="1.3" center="0 .7 0" />
              <collider id="feel" is-trigger="true" size=".3 1 .3" center="0 .7 0" />
            </object></template>
            """));
        var path = scene.Find<WalkPath>()!;
        _world.Step();
        // Kept in hand, because the path has another mover by the end of the test.
        var (walker, body) = (path.Movers[0], path.Movers[0].Transform.Find("Body")!);

        // Walks until the car has stopped the walker, 300 steps at most. The 60 steps after that
        // are 2 seconds, enough to fall but less than the time-to-destroy of 3.
        for (var frame = 0; frame < 300 && walker.Enabled; frame++) _world.Step();
        _world.Step(60);

        Assert.False(walker.Enabled);
        // An upright body would have 1 here. Between -0.5 and 0.5 it leans at least 60 degrees,
        // and the height below shows that it lies on the ground instead of sinking through it.
        Assert.InRange(body.Up.Y, -0.5f, 0.5f);
        Assert.InRange(body.Position.Y, -0.1f, 1);
        // Now 4 seconds have passed since the walker was disabled, more than the 3 of
        // time-to-destroy, so a single new walker has to be on the path.
        _world.Step(60);
        Assert.True(Assert.Single(path.Movers).Enabled);
    }

    [Fact]
    public void Cars_let_late_walkers_cross_when_their_light_is_green_already()
    {
        // The street runs from -12 to 12 and its stop point at -3 lies at distance 9. The zone
        // reaches from -4.5 to 4.5 across the street, so the whole crosswalk, from -4 to 4, is
        // inside it.
        var scene = Load("""
            <object id="cars" is="ViewCarSemaphore" />
            <object id="zone" is="Collider SemaphoreMovementSide" size="4 3 9" center="0 1 0" car-semaphores="#cars" />
            <object name="Street" is="WalkPath" templates="Car" count-on-lane="1" crossing="#zone" stop-point="1">
              <object local-position="-12 0 0" /><object local-position="-3 0 0" /><object local-position="12 0 0" />
            </object>
            <object name="Crosswalk" is="WalkPath" templates="Walker" count-on-lane="1"><object local-position="0 0 -4" /><object local-position="0 0 4" /></object>
            """,
            ("objects/Car.xml", "<template><object is=\"CarAIController\" speed=\"6\" /></template>"),
            ("objects/Walker.xml", "<template><object tag=\"People\" is=\"Collider Rigidbody Passersby\" is-kinematic=\"true\" /></template>"));
        // The cars have green from the start, so the walker on the crossing is all that can hold
        // the car back.
        scene.Find<ViewCarSemaphore>()!.ChangeGreen(true);
        _world.Step();
        // Roots come in the order of the scene, and OfType drops those without a path: first the
        // street, then the crosswalk.
        var paths = scene.Roots.Select(root => root.GetComponent<WalkPath>()).OfType<WalkPath>().ToArray();
        var (car, walker) = (paths[0].Movers[0], paths[1].Movers[0]);

        // Four seconds at speed 6 would take the car 24 far, to the end of the street, if it did
        // not wait.
        _world.Step(120);
        var waitsAt = car.Distance;
        walker.Enabled = false;
        _world.Step(60);

        // It has to wait just before the stop point at 9. Once the walker is gone, 2 seconds at
        // speed 6 add 12 at most, which gives the upper bound of 21.
        Assert.InRange(waitsAt, 8.5f, 9);
        Assert.InRange(car.Distance, 12, 21);
    }

    [Fact]
    public void A_crossing_that_was_hidden_counts_its_walkers_once()
    {
        var scene = Load("""
            <object is="Collider SemaphoreMovementSide" size="4 3 4" />
            <object tag="People" is="Collider Rigidbody Passersby" is-kinematic="true" />
            """);
        var zone = scene.Find<SemaphoreMovementSide>()!;
        _world.Step(5);

        // Hiding and showing the zone while the walker stands in it can report the same walker a
        // second time. The count has to end at 1, neither 2 nor 0.
        zone.SceneObject.SetActive(false);
        zone.SceneObject.SetActive(true);
        _world.Step(5);

        Assert.Equal(1, zone.PassersbiesOnCrosswalk);
    }

    [Fact]
    public void Blinking_tells_nobody_that_the_green_has_changed()
    {
        var scene = Load("""
            <object is="OneWaySemaphoreSystem" first-way-car-lights="#cars" green-time="1" yellow-time="1" red-time="1" people-time="1" flick-rate=".2" max-flick-count="3" />
            <object id="cars" is="ViewCarSemaphore" />
            """);
        var heard = new List<bool>();
        scene.Find<ViewCarSemaphore>()!.OnCarGreenChanged += heard.Add;

        // Five seconds, long enough for the green light to come, blink and go.
        _world.Step(30 * 5);

        // Reports of false before the first green don't matter and are skipped. After that one
        // true and one false are allowed; each blink that was reported would add more.
        Assert.Equal([true, false], heard.SkipWhile(isGreen => !isGreen));
    }

    /// <summary>
    /// The width is the number of members up to 1024, and each row of members takes two lines of
    /// the texture. 3 members give 3 by 2, and 1500 need two rows and so four lines. Exactly 1024
    /// also get four lines, though the last member still lies in the first row.
    /// </summary>
    [Theory]
    [InlineData(3, 3, 2)]
    [InlineData(1024, 1024, 4)]
    [InlineData(1500, 1024, 4)]
    public void A_crowd_is_folded_into_rows(int members, int width, int height)
    {
        var scene = Load($"""
            <object is="CrowdRenderer" shader="Crowd"><set field="crowdDataArray"><crowd sprite-animation-data="fans"
              positions="{string.Join(' ', Enumerable.Range(0, members).Select(i => $"{i},0,0"))}"
              quaternions="{string.Join(' ', Enumerable.Repeat("0,0,0,1", members))}" scales="2" /></set></object>
            """, ("Crowd.material", "crowd"), ("fans.xml", "<asset is=\"SpriteAnimationData\" sprite-pos-array=\"0,0\" sprite-size-array=\"1,1\" />"));
        // The field is private, so reflection is the way to the data that the renderer was loaded
        // with.
        var field = typeof(CrowdRenderer).GetField("_crowdDataArray", BindingFlags.Instance | BindingFlags.NonPublic)!;
        var texture = ((CrowdInstanceData[])field.GetValue(scene.Find<CrowdRenderer>()!)!)[0].BakeInstancesDataToTexture()!;

        Assert.Equal((width, height), (texture.Width, texture.Height));
        var last = members - 1;
        // Member i has its position at line i / width * 2 and column i % width. For 1500 members
        // the last is 1499: row 1 begins at 2048, column 475 follows, so index 2523. Its X equals
        // its number, as the positions were written as "i,0,0".
        Assert.Equal(last, texture.Values[last / width * 2 * width + last % width].X);
    }

    [Fact]
    public void Lanterns_turn_gravity_round_only_while_their_place_is_there()
    {
        var scene = Load("<object is=\"Sky_Lantern\" />");
        _world.Step(2);
        // Gravity is static and outlives the scene, so it is read before the unloading and checked
        // again after it.
        var meanwhile = Physics.Gravity;

        World.Current.Scenes.Unload(scene);

        Assert.True(meanwhile.Y > 0);
        Assert.Equal(-9.81f, Physics.Gravity.Y, 0.001f);
    }

    /// <summary>
    /// Writes the objects, a material for the bars and any further parts into a bundle in memory
    /// and loads the scene from it. The tests thus go through the reading of bundles too, and parts
    /// can be named by their paths, such as "objects/Car.xml".
    /// </summary>
    private static Scene Load(string objects, params (string Name, string Text)[] parts)
    {
        KeyValuePair<string, byte[]>[] all =
        [
            new("scenes/place.xml", Encoding.UTF8.GetBytes($"<scene name=\"place\">{objects}</scene>")),
            new("Bar.material", "unlit"u8.ToArray()),
            .. parts.Select(part => new KeyValuePair<string, byte[]>(part.Name, Encoding.UTF8.GetBytes(part.Text))),
        ];
        var scene = AssetBundle.Load(AssetBundleWriter.Write(all)).LoadScene("scenes/place.xml");
        Assert.NotNull(scene);
        return scene;
    }

    private static AudioSource PlaySong(float frequency)
    {
        var manager = new SceneObject("Music").AddComponent<AudioSourceManager>();
        var song = new SceneObject("Song").AddComponent<AudioSource>();
        // Set by reflection, since the test has no access to the setter. The manager has to know
        // the source before the scene with the spectrum is loaded and stepped.
        typeof(AudioSourceManager).GetProperty(nameof(manager.SongAudioSource))!.SetValue(manager, song);
        // Five seconds of a sine in mono at 48,000 samples a second. At 93.75 Hz one wave takes
        // 512 samples.
        float[] wave = [.. Enumerable.Range(0, 48_000 * 5).Select(i => MathF.Sin(i * MathF.Tau * frequency / 48_000) * 0.9f)];
        song.Clip = new AudioClip("Tone", wave.Length, 1, 48_000);
        song.Clip.SetData(wave);
        song.Play();
        return song;
    }
}
