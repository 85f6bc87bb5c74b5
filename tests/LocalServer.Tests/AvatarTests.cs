/*
 * Runs the program's character, wardrobe, outfit and event code against a test server, with the
 * app world stepped by hand. xUnit makes a new instance of the class for each test case, so a case
 * gets its own server, app, client and loaded studio scene. The constructor leaves Sunny's view
 * prepared, and many tests edit that avatar without choosing a target first. Services come out of
 * the loaded scene's container through Get, and asynchronous work is finished by Wait or Edit,
 * which step the app until it is done. The event tests build on BeginDressing, which ties an
 * outfit editor to the event held in _target.
 */
using Common.ApplicationCore;
using Configs;
using Engine;
using Engine.Avatars;
using Engine.Injection;
using Extensions;
using Kavomi.Tests;
using Models;
using Modules.AssetsManaging;
using Modules.AssetsManaging.LoadArgs;
using Modules.AssetsStoraging.Core;
using Modules.CharacterManagement;
using Modules.InputHandling;
using Modules.KavomiUMA;
using Modules.KavomiUMA.ViewManagement;
using Modules.LevelManaging.Assets;
using Modules.LevelManaging.Editing;
using Modules.LevelManaging.Editing.LevelManagement;
using Navigation.Core;
using Ravura;
using Ravura.Models.ClientServer.Assets;
using Ravura.Results;
using UIManaging.Pages.Common.UsersManagement;
using Resolution = Ravura.Models.Common.Resolution;

namespace LocalServer.Tests;

/// <summary>The program's own avatars, built from what the server hands out.</summary>
public sealed class AvatarTests : IDisposable
{
    /// <summary>
    /// The character whose view the studio scene prepares by itself. The constructor waits for that
    /// view, so changing this id means changing what the scene shows.
    /// </summary>
    private const long SUNNY = 1002;
    private const long HAIR = 5207;
    /// <summary>
    /// Covers the upper and the lower body, as OVERALL does, so putting it on drives out shirt and
    /// skirt together. SHIRT and SHORTS cover one half each, which leaves the other half to be
    /// filled when they replace a dress.
    /// </summary>
    private const long DRESS = 13201;
    private const long OVERALL = 10201;
    private const long SHIRT = 11201;
    private const long SHORTS = 12201;
    /// <summary>
    /// A shirt that costs something. Unlike SHIRT it must not come back by itself when a dress that
    /// replaced it is taken off.
    /// </summary>
    private const long PRICED_SHIRT = 11225;

    /// <summary>
    /// A field initialiser cannot await, so the start is blocked on. Task.Run moves it to the
    /// thread pool, where its continuations do not need the thread that is blocked here.
    /// </summary>
    private readonly TestServer _server = Task.Run(() => TestServer.StartAsync()).Result;
    private readonly AppWorld _app = new();
    private readonly ServerRavura _ravura;
    private readonly Level _level = new();
    private Event _target = new();

    public AvatarTests()
    {
        _ravura = Wait(_server.OpenClientOfSampleUserAsync(_app.DataFolder));
        // The context has to be complete before the scene is loaded, and all three helpers in it
        // share the one client that was just opened.
        Engine.World.Current.Set(new AppEntryContext
        {
            Ravura = _ravura,
            UserProfileFetcher = new UserProfileFetcher(_ravura),
            CriticalDataFetcher = new CriticalDataFetcher(_ravura),
            LocalizationSetup = new LocalizationSetup(_ravura),
        });
        Engine.World.Current.Scenes.Load("app/scenes/character-studio");
        // The scene shows the main character by itself.
        _app.StepUntil(() => Get<CharacterViewContainer>().HasPreparedView(SUNNY, null));
    }

    /// <summary>
    /// Evaluated anew on each use, so an assertion sees whatever is in the log at that moment,
    /// including what was logged while the constructor ran.
    /// </summary>
    private IEnumerable<string> Complaints =>
        _app.Logged.Where(entry => entry.Kind is LogKind.Warning or LogKind.Error or LogKind.Exception).Select(entry => entry.Text);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Characters_of_the_sample_world_stand_there_in_their_own_clothes(bool savesMemory)
    {
        Get<CharacterViewContainer>().SetOptimizeMemory(savesMemory);
        // The order matters: the height check below takes index 4, which is 1009, and index 0,
        // which is 1001.
        long[] ids = [1001, SUNNY, 1003, 1005, 1009, 10, 20, 30, 40];
        var characters = Wait(Get<CharacterManager>().GetCharacterFullInfos(ids))!;

        // WhenAll starts the views one after another without waiting in between, so several bodies
        // are being built at the same time.
        var views = Wait(Task.WhenAll(characters.Select(character => Get<CharacterViewContainer>().GetView(character, null))));

        // Comparing the ids in order also proves that the pairs made by Zip and the fixed indices
        // below refer to the right characters.
        Assert.Equal(ids, characters.Select(character => character.Id));
        // Both sides are sorted because the avatar keeps its clothes by slot, and that order says
        // nothing about the order in the character's list.
        Assert.All(characters.Zip(views), pair => Assert.Equal(
            pair.First.Wardrobes.Select(wardrobe => wardrobe.Name).Order(),
            pair.Second.Avatar!.Wardrobe.Values.Select(worn => worn.Name).Order()));
        Assert.All(views, view => Assert.True(view.IsEditable));
        Assert.True(views[4].Height < views[0].Height, "Pebbles are smaller.");
        Assert.Empty(Complaints);
    }

    [Fact]
    public void An_edited_character_is_equal_after_it_was_saved_and_loaded_again()
    {
        var (characters, editor) = (Get<CharacterManager>(), Get<ICharacterEditor>());
        var character = Wait(characters.GetCharacterAsync(SUNNY))!;
        var view = Wait(Get<CharacterViewContainer>().GetView(character, null));
        Edit(() => editor.ChangeWardrobeItem(HAIR));
        // The dress takes the place of shirt and skirt, so only three items are left to be saved:
        // dress, hair and shoes.
        Edit(() => editor.ChangeWardrobeItem(DRESS));
        editor.EditCharacterColor("Hair", new Color32(98, 42, 205), editor.GetCharacterWardrobes());
        // The value before the edit comes first and the new one second, so 0.8 is what the recipe
        // has to contain after loading.
        editor.EndCharacterDNAEdit("weight", 0.5f, 0.8f);
        var edited = editor.GetCharacterRecipeAndWardrobes();

        var saved = Wait(characters.UpdateCharacter(character, edited, character.GenderId, [])).Model;
        // The edited body has to go first. Otherwise the next GetView could hand back the view
        // that still wears the edits, and the comparison would prove nothing about saving.
        Get<CharacterViewContainer>().Unload([view]);
        Wait(Get<CharacterViewContainer>().GetView(Wait(characters.FetchCharacterAsync(SUNNY)).Model, null));
        // The editor is not given a target here. This relies on GetView leaving the editor on the
        // avatar it has just built.
        var loaded = editor.GetCharacterRecipeAndWardrobes();

        Assert.Equal(edited.Recipe, loaded.Recipe);
        Assert.Equal(Names(edited.Wardrobes), Names(loaded.Wardrobes));
        // Shirt and skirt had to go for the dress.
        Assert.Equal(["dress_f_sun_v1_v1", "hair_medium_bob_v1_v1", "shoes_f_trainers_v1_v1"], Names(saved.Wardrobes));
        // The recipe is compared as JSON text, so this also fixes how the number is written: 0.8,
        // not a longer rounding of the float.
        Assert.Contains("\"weight\":0.8", loaded.Recipe);
    }

    [Fact]
    public void A_character_of_an_event_changes_its_outfit_where_it_stands()
    {
        var assets = Get<IAssetManager>();
        var character = Wait(Get<CharacterManager>().GetCharacterAsync(1003))!;
        var outfit = Wait(_ravura.GetOutfitAsync(401)).Model;
        var events = new List<string>();
        assets.AssetLoaded += _ => events.Add("loaded");
        assets.AssetUnloaded += _ => events.Add("unloaded");

        var first = LoadCharacter(character, new CharacterLoadArgs());
        first.SceneObject.Transform.Position = new System.Numerics.Vector3(1, 0, 2);
        // The same character is loaded with another outfit while it is still there. The asset must
        // be changed in place, so its position stays and AssetLoaded is not raised a second time.
        var again = LoadCharacter(character, new CharacterLoadArgs { Outfit = outfit, DeactivateOnLoad = true });

        Assert.Same(first, again);
        // DeactivateOnLoad has to take effect although the asset was already loaded and active.
        Assert.Equal((401, false), (again.OutfitId, again.IsActive));
        Assert.Equal(1, again.View!.SceneObject.Transform.Position.X, 0.001f);
        Assert.NotNull(again.HeadBoneSceneObject);
        // With null as the outfit the mesh counts as ready although outfit 401 is worn.
        Assert.True(assets.IsCharacterLoaded(1003, 401) && assets.IsCharacterMeshReady(1003, null));

        assets.Unload(character);
        _app.Step();
        // Two loads and one unload give just two entries, because the second load only changed the
        // outfit.
        Assert.Equal(["loaded", "unloaded"], events);
        Assert.False(assets.IsCharacterMeshReady(1003, null));
    }

    [Fact]
    public void A_movement_comes_out_of_its_bundle_and_one_without_a_file_is_told_as_a_failure()
    {
        var assets = Get<IAssetManager>();
        var movement = Wait(_ravura.GetBodyAnimationAsync(201)).Model;
        // An animation with an empty file list. Its load has to end in the failure callback, not
        // in an exception thrown to the caller.
        var without = new BodyAnimationInfo { Id = 9, Files = [] };
        IBodyAnimationAsset? loaded = null;
        var failure = "";
        var isLetGo = false;

        assets.Load(movement, asset => loaded = (IBodyAnimationAsset)asset, Assert.Fail);
        assets.Load(without, _ => Assert.Fail("It has no file."), reason => failure = reason);
        // Both loads run side by side and either may end first, so the wait needs both results.
        // The empty string stands for no failure reported yet.
        _app.StepUntil(() => loaded is not null && failure.Length > 0);
        // Subscribed only after loading and just before UnloadAll, so the flag can be set by
        // nothing but that unloading.
        loaded!.UnloadStarted += () => isLetGo = true;
        assets.UnloadAll();

        Assert.True(loaded.BodyAnimation.Length > 1);
        Assert.StartsWith("Failed to load asset: ", failure);
        Assert.True(isLetGo);
        Assert.False(assets.IsLoadingAssets());
    }

    [Fact]
    public void Two_who_ask_for_a_character_at_once_get_the_same_and_a_cancelled_one_can_be_loaded_again()
    {
        var assets = Get<IAssetManager>();
        var character = Wait(Get<CharacterManager>().GetCharacterAsync(1003))!;
        var loaded = new List<IAsset>();
        var cancelled = 0;

        assets.Load(character, loaded.Add, Assert.Fail, () => cancelled++);
        // Cancelled before the app takes a step, so the first load is still under way.
        // IsLoadingAssets must be false at once, while the cancel callback may come later and is
        // waited for below.
        assets.CancelLoadingCurrentAssets();
        Assert.False(assets.IsLoadingAssets());
        assets.Load(character, loaded.Add, Assert.Fail);
        AskToo();
        // Two entries mean the renewed load and the one from AskToo. The cancelled load must add
        // none, or the count would reach two too early or pass it.
        _app.StepUntil(() => loaded.Count == 2 && cancelled == 1);

        Assert.Same(loaded[0], loaded[1]);
        Assert.Single(assets.GetAllLoadedAssets());

        // Who waits for another's load gives up after ten seconds, which a busy machine may need.
        void AskToo() => assets.Load(character, loaded.Add, _ => AskToo());
    }

    [Fact]
    public void A_film_waits_for_its_characters_while_the_line_is_down()
    {
        var character = Wait(Get<CharacterManager>().GetCharacterAsync(1003))!;
        // The number of fetches that still fail. With 1, the first call sees 1 > 0, fails and
        // leaves 0; the next sees 0 > 0, which is false, and goes to the server. It keeps sinking
        // below zero after that, so it is set again before each part of the test.
        var lost = 0;
        // Passes the listed members on to the real client and puts the broken line only into the
        // fetching of main assets.
        var line = StandIn<IRavura>.Create()
            .OnGet(nameof(IRavura.Environment), () => _ravura.Environment)
            .OnGet(nameof(IRavura.EncryptionEnabled), () => _ravura.EncryptionEnabled)
            .OnGet(nameof(IRavura.TargetExtension), () => _ravura.TargetExtension)
            .On(nameof(IRavura.FetchMainAssetAsync), arguments => lost-- > 0
                ? Task.FromResult(new FetchResult("no connection") { IsLineDown = true })
                : _ravura.FetchMainAssetAsync((UmaBundleFullInfo)arguments[0]!, (CancellationToken)arguments[1]!));
        var helper = Container.Create<AvatarHelper>(line.Object);
        helper.WaitsForLine = true;
        var avatar = Wait(helper.PrepareAvatar(character.GenderId))!;

        lost = 1;
        var preparing = helper.PrepareBundlesForCharacterList([new CharacterAndOutfit(character, null)]);
        Wait(preparing);
        // Wait for a plain task returns on failure as well, so success has to be checked here
        // separately.
        Assert.True(preparing.IsCompletedSuccessfully);

        lost = 1;
        Wait(helper.LoadCharacterToAvatar(avatar, character, null));

        Assert.Equal(Names(character.Wardrobes), avatar.Wardrobe.Values.Select(worn => worn.Name).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void What_cannot_be_had_changes_nothing()
    {
        const long UNKNOWN = 8299;
        var editor = Get<ICharacterEditor>();
        var before = editor.GetCharacterRecipeAndWardrobes();

        // Edit returns only after CharacterChanged, so the editor has to raise that event even
        // when the item cannot be had. If it did not, this wait would not be met.
        Edit(() => editor.ChangeWardrobeItem(UNKNOWN));
        Edit(() => editor.ApplyOutfit(new OutfitShortInfo { Id = UNKNOWN }));

        var after = editor.GetCharacterRecipeAndWardrobes();
        Assert.Equal((before.Recipe, before.Wardrobes.Count), (after.Recipe, after.Wardrobes.Count));
        Assert.Equal(before.Wardrobes.Count, editor.AppliedWardrobeItems.Count());
        // A failed edit must leave no entry, or the user could undo something that never happened.
        Assert.True(editor.IsUndoEmpty);
    }

    [Fact]
    public void Whoever_leaves_while_a_garment_loads_leaves_no_history_behind_and_can_go_back()
    {
        var (editor, input) = (Get<ICharacterEditor>(), Get<UserSystemInputEventHandler>());
        // Called without Edit on purpose of timing: the test has to stop as soon as the history
        // has an entry, while the input is still switched off for the change.
        editor.ChangeWardrobeItem(DRESS);
        _app.StepUntil(() => !editor.IsUndoEmpty);
        Assert.False(input.IsActive);

        // Clearing in the middle of an edit has to do two things: empty the history and give the
        // input back. Without the second the user could no longer leave the page.
        editor.Clear();

        Assert.Null(editor.LatestEdit);
        Assert.True(input.IsActive);
    }

    [Fact]
    public void An_outfit_saved_from_one_character_dresses_another_in_its_colours_but_not_its_skin()
    {
        var (editor, outfits) = (Get<ICharacterEditor>(), Get<OutfitsManager>());
        var violet = new Color32(98, 42, 205);
        editor.EditCharacterColor("Hair", violet, editor.GetCharacterWardrobes());
        // Skin gets the same colour as hair, so the last two assertions differ only in what an
        // outfit may carry over to another character.
        editor.EditCharacterColor("Skin", violet, editor.GetCharacterWardrobes());
        OutfitFullInfo? saved = null;

        Wait(outfits.SaveOutfit(
            editor.GetCharacterWardrobes().Select(wardrobe => wardrobe.Id), 2, editor.GetCharacterColorsInt(), SaveOutfitMethod.Manual,
            [new(Resolution._256x256, new Texture(4, 4))], outfit => saved = outfit, Assert.Fail));
        var listed = Wait(outfits.GetOutfitShortInfoList(1, 0, SaveOutfitMethod.Manual, 2))!;
        var other = Wait(Get<CharacterManager>().GetCharacterAsync(1006))!;
        var avatar = Wait(Get<CharacterViewContainer>().GetView(other, saved)).Avatar!;

        Assert.Equal(saved!.Id, Assert.Single(listed).Id);
        Assert.Equal(Names(saved.Wardrobes), avatar.Wardrobe.Values.Select(worn => worn.Name).Order(StringComparer.Ordinal));
        Assert.Equal(violet, avatar.SharedColors["Hair"]);
        Assert.NotEqual(violet, avatar.SharedColors["Skin"]);
    }

    [Fact]
    public void Every_look_to_begin_with_can_be_saved_as_an_outfit_and_worn_again()
    {
        var outfits = Get<OutfitsManager>();
        // The query is lazy: the requests are sent when the ids are collected in the next
        // statement. Each of the two universes is asked for up to 50 characters from the start.
        var styles = new long[] { 1, 2 }.SelectMany(universe => Wait(_ravura.GetStyleCharacters(null, 50, 0, universe)).Models);
        var characters = Wait(Get<CharacterManager>().GetCharacterFullInfos([.. styles.Select(style => style.Id)]))!;

        // Guards the test itself: the loop below means little unless the characters cover four
        // genders.
        Assert.True(characters.Select(character => character.GenderId).Distinct().Count() == 4);
        Assert.All(characters, character =>
        {
            OutfitFullInfo? saved = null;
            Wait(outfits.SaveOutfit(
                character.Wardrobes.Select(item => item.Id), character.GenderId, [], SaveOutfitMethod.Manual,
                [new(Resolution._256x256, new Texture(4, 4))], outfit => saved = outfit, Assert.Fail));
            // Asks for one entry from the top. Earlier rounds may have saved outfits for the same
            // gender, so this holds only if the newest comes first.
            var listed = Wait(outfits.GetOutfitShortInfoList(1, 0, SaveOutfitMethod.Manual, character.GenderId))!;
            var view = Wait(Get<CharacterViewContainer>().GetView(character, saved));

            Assert.Equal(saved!.Id, Assert.Single(listed).Id);
            Assert.Equal(Names(character.Wardrobes), view.Avatar!.Wardrobe.Values.Select(worn => worn.Name).Order(StringComparer.Ordinal));
        });
        Assert.Empty(Complaints);
    }

    /// <summary>
    /// The expected names are in ordinal order, parted by spaces. The result depends on the wearer:
    /// outfit 402 gives character 10 a hoodie and boots, but 40 a T-shirt and canvas shoes, with
    /// the same jeans on both.
    /// </summary>
    [Theory]
    [InlineData(10, 402, "hair_short_sideswipe_v1_v1 pants_m_jeans_v1_v1 shirt_m_hoodie_v1_v1 shoes_m_boots_v1_v1")]
    [InlineData(40, 402, "hair_short_leaf_v1_v1 pants_m_jeans_v1_v1 shirt_m_t_v1_v1 shoes_f_canvas_v1_v1")]
    [InlineData(21, 419, "dress_f_sun_v1_v1 glasses_casual_v1_v1 hair_long_straight_v2_v1 shoes_f_heels_v1_v1")]
    public void An_outfit_of_another_undresses_nobody(long characterId, long outfitId, string expected)
    {
        var character = Wait(Get<CharacterManager>().GetCharacterAsync(characterId))!;
        var outfit = Wait(_ravura.GetOutfitAsync(outfitId)).Model;

        var view = Wait(Get<CharacterViewContainer>().GetView(character, outfit));
        // Copied into an array now, because the view is unloaded in the next step and a lazy query
        // would read its wardrobe only later.
        var built = view.Avatar!.Wardrobe.Values.Select(worn => worn.Name).Order(StringComparer.Ordinal).ToArray();
        Get<CharacterViewContainer>().Unload([view]);
        // Starts again from the character's own clothes, so the outfit is put on a second way,
        // through the editor. Both ways must end in the same clothes.
        Wait(Get<CharacterViewContainer>().GetView(character, null));
        Edit(() => Get<ICharacterEditor>().ApplyOutfit(new OutfitShortInfo { Id = outfitId }, character.GenderId));

        Assert.Equal(expected.Split(' '), built);
        Assert.Equal(built, Names(Get<ICharacterEditor>().GetCharacterWardrobes()));
    }

    [Fact]
    public void A_non_binary_character_keeps_all_of_a_look_that_no_woman_can_wear()
    {
        var gender = Get<CharacterManagerConfig>().NonBinaryId;
        // Made by hand: a single item, listed as wearable for the non-binary gender id and for no
        // other. Choosing the clothes by another gender's list would drop it.
        var look = new OutfitFullInfo { Wardrobes = [new WardrobeFullInfo { Id = 1 }], GenderWardrobes = new() { [gender] = [1] } };

        Assert.Single(Get<AvatarHelper>().SelectWardrobesToApply(look, gender));
    }

    [Fact]
    public void When_the_program_begins_again_nothing_is_left_of_the_bodies_before()
    {
        var scenes = Engine.World.Current.Scenes;
        var former = Get<CharacterViewContainer>().GetLoadedViewsList().Single();
        // The view is released before its scene goes, and then must be neither alive nor left
        // among the roots of the lasting scene, which stays when the studio is unloaded.
        former.Release();

        scenes.Unload(scenes.Find("CharacterStudio")!);
        _app.Step();
        Assert.True(former.IsDestroyed);
        Assert.DoesNotContain(scenes.Lasting.Roots, root => root.Name.StartsWith("CharacterView", StringComparison.Ordinal));

        scenes.Load("app/scenes/character-studio");
        // Get looks up the container on each call, so this asks the newly loaded scene and not the
        // one that was unloaded.
        _app.StepUntil(() => Get<CharacterViewContainer>().HasPreparedView(SUNNY, null));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Undoing_each_edit_leads_back_to_the_first_look()
    {
        var editor = Get<ICharacterEditor>();
        var character = Wait(Get<CharacterManager>().GetCharacterAsync(SUNNY))!;
        var avatar = Wait(Get<CharacterViewContainer>().GetView(character, null)).Avatar!;
        var before = avatar.GetRecipe().Pack();
        var outfit = Wait(_ravura.GetOutfitAsync(401)).Model;
        // Each of the three edits must add exactly one entry to the history: three undos lead back
        // to the start, and the history is empty after them.
        Action[] edits = [() => editor.ChangeWardrobeItem(DRESS), () =>
            editor.ApplyOutfit(new OutfitShortInfo { Id = outfit.Id }), () => editor.UndressCharacter()];

        foreach (var edit in edits) Edit(edit);
        Assert.Empty(avatar.Wardrobe);
        for (var i = 0; i < edits.Length; i++) Edit(() => editor.Undo());

        Assert.Equal(before, avatar.GetRecipe().Pack());
        Assert.Equal(Names(character.Wardrobes), Names(editor.GetCharacterWardrobes()));
        Assert.True(editor.IsUndoEmpty);
    }

    [Fact]
    public void Whoever_takes_off_a_dress_gets_back_what_it_replaced()
    {
        var editor = Get<ICharacterEditor>();
        var avatar = Get<CharacterViewContainer>().GetLoadedViewsList().Single().Avatar!;
        var (skirt, ownTop) = (Find("Skirts"), Find("Shirts"));
        // From here SHIRT is the top to remember instead of the one she came with, while her own
        // skirt stays on.
        Switch(SHIRT, [SHIRT, skirt]);

        Switch(DRESS, [DRESS]);
        // Choosing the item that is already worn takes it off. Both halves are bare then, so the
        // shirt and skirt that the dress drove out return.
        Switch(DRESS, [SHIRT, skirt]);
        Switch(DRESS, [DRESS]);
        Switch(OVERALL, [OVERALL]);
        // Shorts drive out the overall but cover only the lower half. The remembered SHIRT fills
        // the upper one, and the skirt stays away because its place is taken.
        Switch(SHORTS, [SHIRT, SHORTS]);
        Step(() => editor.Undo(), [OVERALL]);
        Step(() => editor.Undo(), [DRESS]);
        Step(() => editor.Redo(), [OVERALL]);
        Step(() => editor.Redo(), [SHIRT, SHORTS]);
        // Taking off shorts bares only the lower half and brings nothing back, unlike taking off a
        // dress.
        Switch(SHORTS, [SHIRT]);

        // Nothing that costs comes by itself.
        Switch(PRICED_SHIRT, [PRICED_SHIRT]);
        Switch(DRESS, [DRESS]);
        // The last top worn before the dress costs something, so the top she came with fills the
        // upper half instead.
        Switch(SHORTS, [ownTop, SHORTS]);
        Assert.Empty(Complaints);

        long Find(string slot) => editor.GetCharacterWardrobes().Single(item => item.GetSlotName() == slot).Id;

        void Switch(long item, long[] expected) => Step(() => editor.ChangeWardrobeItem(item), expected);

        void Step(Action step, long[] expected)
        {
            Edit(step);
            var worn = editor.GetCharacterWardrobes();
            // Only items that cover upper or lower underwear are compared, so the expected lists
            // can leave out hair and shoes. The next check compares the whole wardrobe with the
            // body.
            Assert.Equal(expected.Order(), worn.Where(item => item.OverridesUpperUnderwear || item.OverridesLowerUnderwear).Select(item => item.Id).Order());
            Assert.Equal(Names(worn), avatar.Wardrobe.Values.Select(item => item.Name).Order(StringComparer.Ordinal));
        }
    }

    [Theory]
    [InlineData(21, 12201, "pants_f_shorts_biker_v1_v1 shirt_f_t_v1_v2")]
    [InlineData(41, 12401, "pants_p_shorts_v1_v1 shirt_m_t_v1_v2")]
    public void Who_was_never_seen_without_a_dress_gets_a_plain_top_with_shorts(long characterId, long shorts, string expected)
    {
        var (editor, character) = (Get<ICharacterEditor>(), Wait(Get<CharacterManager>().GetCharacterAsync(characterId))!);
        // Loading into a fresh avatar leaves the editor nothing to remember: it has seen this
        // character only in a dress, so the top has to come from elsewhere.
        editor.SetTargetAvatar(Wait(editor.CreateNewAvatar(character.GenderId))!);
        Wait(editor.LoadCharacter(character, null));

        Edit(() => editor.ChangeWardrobeItem(shorts));

        var clothes = editor.GetCharacterWardrobes().Where(item => item.OverridesUpperUnderwear || item.OverridesLowerUnderwear);
        Assert.Equal(expected.Split(' '), Names(clothes));
        Assert.Empty(Complaints);
    }

    [Fact]
    public void The_record_of_an_event_has_what_comes_back_after_a_dress()
    {
        var (outfits, actor, asset) = BeginDressing();
        var own = actor.GetUsedWardrobes();

        Switch(DRESS);
        Switch(SHORTS);
        // The record must hold the shirt that came back with the shorts, not only the item that
        // was switched: own clothes without the skirt, plus the shorts.
        Expect([.. own.Where(item => item.GetSlotName() != "Skirts").Select(item => item.Id), SHORTS]);
        outfits.Undo();
        // Undo returns before its work is done and gives no task to wait for, so the record itself
        // shows when the dress is back.
        _app.StepUntil(() => actor.GetUsedWardrobes().Any(item => item.Id == DRESS));
        // The dress is worn again after the undo, so this takes it off, and shirt and skirt return
        // to the record.
        Switch(DRESS);
        Expect(own.Select(item => item.Id));

        void Switch(long item) => Wait(outfits.SwitchWardrobe(SUNNY, Wait(_ravura.GetWardrobe(item)).Model));

        void Expect(IEnumerable<long> expected)
        {
            Assert.Equal(expected.Order(), actor.GetUsedWardrobes().Select(item => item.Id).Order());
            Assert.Equal(Names(actor.GetUsedWardrobes()), asset.Avatar!.Wardrobe.Values.Select(item => item.Name).Order(StringComparer.Ordinal));
        }
    }

    [Fact]
    public void The_record_of_an_event_says_what_is_worn_after_any_undoing_and_redoing()
    {
        var violet = new Color32(98, 42, 205);
        var (outfits, actor, asset) = BeginDressing();
        // The natural colour, kept before the first edit because two undos have to lead back to
        // it.
        var hair = asset.Avatar!.SharedColors["Hair"];

        Wait(outfits.EditColor("Hair", violet));
        var dyed = actor.Outfit;
        Wait(outfits.SwitchWardrobe(SUNNY, Wait(_ravura.GetWardrobe(DRESS)).Model));
        var dressed = actor.Outfit;
        Assert.Contains(dressed.Wardrobes, item => item.Id == DRESS);

        // Walks through three states: no outfit with natural hair, dyed, and dyed with the dress.
        // Going back and forth before the last redo shows that undoing does not lose the later
        // entries.
        Step(outfits.Undo, dyed, violet);
        Step(outfits.Undo, null, hair);
        Step(outfits.Redo, dyed, violet);
        Step(outfits.Undo, null, hair);
        Step(outfits.Redo, dyed, violet);
        Step(outfits.Redo, dressed, violet);

        void Step(Action step, OutfitFullInfo? expected, Color32 color)
        {
            step();
            _app.StepUntil(() => actor.Outfit == expected);
            // The asset must follow the record in its outfit id too, including null when no outfit
            // is left.
            Assert.Equal((expected?.Id, color), (asset.OutfitId, asset.Avatar!.SharedColors["Hair"]));
        }
    }

    [Fact]
    public void An_outfit_that_is_saved_only_after_a_take_stays_on_for_the_next_one()
    {
        var (outfits, recorded, asset) = BeginDressing();
        Wait(outfits.EditColor("Hair", new Color32(98, 42, 205)));

        // The saving is begun but not waited for. No step of the app runs before the event is
        // stored in the level and replaced by its clone, so the outfit gets its id only after the
        // take.
        var saving = outfits.Save(saveManual: false);
        _level.Event = [_target];
        _target = _target.Clone();
        Assert.True(Wait(saving));

        var next = _target.CharacterController.Single();
        Assert.True(recorded.OutfitId > 0);
        // The id has to reach three places: the recorded event, the clone for the next take and
        // the loaded asset.
        Assert.Equal((recorded.OutfitId, recorded.OutfitId), (next.OutfitId, asset.OutfitId));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_colour_picked_while_an_item_is_put_on_leaves_that_item_its_record(bool hasArrived)
    {
        var (editor, violet) = (Get<ICharacterEditor>(), new Color32(98, 42, 205));
        var (outfits, actor, asset) = BeginDressing();
        Wait(outfits.EditColor("Hair", violet));
        var dyeing = editor.LatestEdit;

        var dressing = outfits.SwitchWardrobe(SUNNY, Wait(_ravura.GetWardrobe(DRESS)).Model);
        // Without this wait the colour is picked while the dress is still being fetched; with it,
        // after the dress has entered the history but before its task has ended.
        if (hasArrived) _app.StepUntil(() => editor.LatestEdit != dyeing);
        Wait(outfits.EditColor("Hair", new Color32(229, 72, 77)));
        Wait(dressing);
        ExpectRecordOfWhatIsWorn(hasDress: true);

        // The later of the two edits goes. On a busy machine the dress may have come before the colour by itself.
        var isColorLater = editor.LatestEdit is UmaColorEditCommand;
        outfits.Undo();
        // What the undo must change depends on the later edit: a colour goes back to violet and
        // the dress stays, whereas an undone dress disappears from the record.
        _app.StepUntil(() => isColorLater ? asset.Avatar!.SharedColors["Hair"] == violet : !WearsDress());
        ExpectRecordOfWhatIsWorn(hasDress: isColorLater);

        bool WearsDress() => actor.Outfit.Wardrobes.Exists(item => item.Id == DRESS);

        void ExpectRecordOfWhatIsWorn(bool hasDress)
        {
            Assert.Equal(hasDress, WearsDress());
            Assert.Equal(Names(actor.Outfit.Wardrobes), asset.Avatar!.Wardrobe.Values.Select(worn => worn.Name).Order(StringComparer.Ordinal));
        }
    }

    [Fact]
    public void Clothes_that_come_back_with_undo_have_their_dye_again()
    {
        const string DYE = "Dress dye";
        const long OTHER_DRESS = 13202;
        var (editor, red) = (Get<ICharacterEditor>(), new Color32(229, 72, 77));
        editor.Init([.. Get<IDataFetcher>().MetadataStartPack!.WardrobeCategories.SelectMany(category => category.SubCategories)]);
        Edit(() => editor.ChangeWardrobeItem(DRESS));
        editor.EditCharacterColor(DYE, red, editor.GetCharacterWardrobes());

        Edit(() => editor.ChangeWardrobeItem(OTHER_DRESS));
        // The second dress has to bring another dye. Otherwise red would simply have stayed, and
        // the check after the undo would show nothing.
        Assert.NotEqual(red, editor.GetColors()[DYE]);
        Edit(() => editor.Undo());

        Assert.Equal(red, editor.GetColors()[DYE]);
    }

    [Fact]
    public void Undoing_a_shape_leads_back_to_what_was_changed_on_the_one_before()
    {
        const long ROUND_FACE = 3201;
        const long LONG_FACE = 3202;
        const string JAW = "jawWidth";
        var editor = Get<ICharacterEditor>();
        // A face shape is changed like a garment, by the id of a wardrobe item, but it sets DNA
        // values such as the jaw width.
        Edit(() => editor.ChangeWardrobeItem(ROUND_FACE));
        editor.EndCharacterDNAEdit(JAW, editor.GetDNAValues()[JAW], 0.9f);

        Edit(() => editor.ChangeWardrobeItem(LONG_FACE));
        Assert.NotEqual(0.9f, editor.GetDNAValues()[JAW]);
        // A single undo must bring back the first face together with the 0.9 set on it by hand,
        // not the value that face comes with.
        Edit(() => editor.Undo());

        Assert.Equal(0.9f, editor.GetDNAValues()[JAW]);
    }

    [Fact]
    public void Undoing_an_outfit_leads_back_to_what_was_changed_on_the_one_before()
    {
        var editor = Get<ICharacterEditor>();
        var avatar = Get<CharacterViewContainer>().GetLoadedViewsList().Single().Avatar!;
        Edit(() => editor.ApplyOutfit(new OutfitShortInfo { Id = 401 }));
        Edit(() => editor.ChangeWardrobeItem(DRESS));
        // Names is lazy, so without the copy it might be read only after the later edits.
        var before = Names(editor.GetCharacterWardrobes()).ToArray();

        Edit(() => editor.ApplyOutfit(new OutfitShortInfo { Id = 402 }));
        // One undo has to lead to outfit 401 with the dress over it, not to 401 as it was saved.
        Edit(() => editor.Undo());

        Assert.Equal(before, Names(editor.GetCharacterWardrobes()));
        Assert.Equal(before, avatar.Wardrobe.Values.Select(worn => worn.Name).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Undressing_that_is_undone_brings_back_the_character_s_own_clothes_also_when_another_was_built_since()
    {
        var (characters, views, editor) = (Get<CharacterManager>(), Get<CharacterViewContainer>(), Get<ICharacterEditor>());
        var character = Wait(characters.GetCharacterAsync(SUNNY))!;
        var avatar = Wait(views.GetView(character, null)).Avatar!;
        // Building another body turns the editor to that one. The three calls below turn it back
        // by hand: avatar, gender and the clothes it is to count as worn.
        Wait(views.GetView(Wait(characters.GetCharacterAsync(1003))!, null));

        editor.SetTargetAvatar(avatar);
        editor.SetGenderId(character.GenderId);
        editor.SetAppliedWardrobeItems(character.Wardrobes);
        Edit(() => editor.UndressCharacter());
        Edit(() => editor.Undo());

        Assert.Equal(Names(character.Wardrobes), avatar.Wardrobe.Values.Select(worn => worn.Name).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void An_outfit_that_comes_after_its_character_was_left_is_not_taken_for_the_next_character()
    {
        var (character, editor) = (Wait(Get<CharacterManager>().GetCharacterAsync(SUNNY))!, Get<ICharacterEditor>());
        var next = Wait(editor.CreateNewAvatar(character.GenderId))!;
        var isReported = false;
        editor.CharacterChanged += _ => isReported = true;
        // Begun but not waited for, so it ends only after the editor has been given the next
        // avatar.
        editor.ApplyOutfit(new OutfitShortInfo { Id = 401 }, character.GenderId);

        editor.SetTargetAvatar(next);
        var loading = editor.LoadCharacter(new CharacterFullInfo { Id = 1 }, null); // without a recipe

        _app.StepUntil(() => isReported);
        // A character without a recipe cannot be loaded. True would mean that the late outfit's
        // report was taken for the end of this load.
        Assert.False(Wait(loading));
    }

    [Fact]
    public void What_was_begun_on_one_character_stays_with_it_when_another_is_dressed_meanwhile()
    {
        var (characters, views, editor) = (Get<CharacterManager>(), Get<CharacterViewContainer>(), Get<ICharacterEditor>());
        var other = Wait(views.GetView(Wait(characters.GetCharacterAsync(1003))!, null)).Avatar!;
        var avatar = Wait(views.GetView(Wait(characters.GetCharacterAsync(SUNNY))!, null)).Avatar!;
        var (own, others) = (avatar.Wardrobe.Count, other.Wardrobe.Count);
        editor.SetTargetAvatar(avatar);

        // The target changes right after the edit begins, while the dress is still on its way. It
        // must end up on the first avatar and not on the other.
        Edit(() => Leave(() => editor.ChangeWardrobeItem(DRESS)));
        editor.SetTargetAvatar(avatar);
        editor.SetAppliedWardrobeItems(Wait(characters.GetCharacterAsync(SUNNY))!.Wardrobes);
        Edit(() => editor.UndressCharacter());
        // The clothes just taken off are no longer in use, so the undo must still work when their
        // bundles have been let go.
        editor.UnloadNotUsedUmaBundles();
        var isRebuilt = false;
        // Listens to the first avatar itself, because the editor already points to the other one
        // while the undo is running.
        avatar.CharacterUpdated += _ => isRebuilt = true;
        Leave(() => editor.Undo());
        _app.StepUntil(() => isRebuilt);

        Assert.Equal((own, others), (avatar.Wardrobe.Count, other.Wardrobe.Count));
        Assert.Empty(Complaints);

        void Leave(Action edit)
        {
            edit();
            editor.SetTargetAvatar(other);
        }
    }

    /// <summary>
    /// The app goes first, so nothing in it is left calling a server that has already stopped.
    /// </summary>
    public void Dispose()
    {
        _app.Dispose();
        Task.Run(async () => await _server.DisposeAsync()).Wait();
    }

    /// <summary>
    /// Looked up on each use, since unloading and loading the studio gives a new scene with its own
    /// container. It works only while a PageManager is in a loaded scene.
    /// </summary>
    private static Container Container => Engine.World.Current.Scenes.FindComponent<PageManager>()!.SceneObject.Scene.Container!;

    private static IEnumerable<string> Names(IEnumerable<WardrobeFullInfo> wardrobes) =>
        wardrobes.Select(wardrobe => wardrobe.Name).Order(StringComparer.Ordinal);

    private static T Get<T>() where T : class => Container.Resolve<T>();

    /// <summary>Does something with the avatar and waits until it is done.</summary>
    private void Edit(Action edit)
    {
        var (isChanged, isBusy) = (false, false);
        var (editor, helper) = (Get<ICharacterEditor>(), Get<AvatarHelper>());
        // The handlers are added before the edit so that an early event is not missed. They are
        // not removed, but each call has its own two flags, so older handlers cannot disturb a
        // later wait.
        editor.CharacterChanged += _ => isChanged = true;
        helper.StartedProcessingAvatar += () => isBusy = true;
        helper.FinishedProcessingAvatar += () => isBusy = false;
        edit();
        // CharacterChanged alone is not enough: it may come while the helper is still working on
        // the avatar, and a next edit would run into that.
        _app.StepUntil(() => isChanged && !isBusy);
        _app.Step(2);
    }

    /// <summary>Sunny, alone in an event.</summary>
    private (OutfitEditor Outfits, CharacterController Actor, ICharacterAsset Asset) BeginDressing()
    {
        var character = Wait(Get<CharacterManager>().GetCharacterAsync(SUNNY))!;
        var asset = LoadCharacter(character, new CharacterLoadArgs());
        var actor = new CharacterController();
        actor.SetCharacter(character);
        _target = new Event { CharacterController = [actor] };
        var events = StandIn<IEventEditor>.Create().OnGet(nameof(IEventEditor.TargetEvent), () => _target)
            .OnGet(nameof(IEventEditor.EditingCharacterSequenceNumber), () => 0);
        var scene = new TargetEventScene(events.Object, Get<IAssetManager>(), null!, null!, null!);
        var level = StandIn<IContext>.Create().OnGet(nameof(IContext.CurrentLevel), () => _level);
        var outfits = new OutfitEditor(
            scene, null!, Get<ICharacterEditor>(), Get<CharacterViewContainer>(), Get<ClothesCombiner>(),
            new LevelSaver(null!, _ravura, null!), null!, level.Object);
        return (outfits, actor, asset);
    }

    private ICharacterAsset LoadCharacter(CharacterFullInfo character, CharacterLoadArgs args)
    {
        IAsset? loaded = null;
        Get<IAssetManager>().Load(character, args, asset => loaded = asset, Assert.Fail);
        // The callback may come at once or some steps later, and both end the wait. A failed load
        // ends in Assert.Fail.
        _app.StepUntil(() => loaded is not null);
        return (ICharacterAsset)loaded!;
    }

    /// <summary>
    /// Steps the app instead of blocking, as the task may need those steps to get on. A failed or
    /// cancelled task counts as completed too, and its exception is not thrown here.
    /// </summary>
    private void Wait(Task task) => _app.StepUntil(() => task.IsCompleted);

    private T Wait<T>(Task<T> task)
    {
        // The cast picks the overload above; without it the method would call itself without end.
        Wait((Task)task);
        // Throws the task's own exception, not one wrapped in an AggregateException, so a failed
        // test shows the real cause.
        return task.GetAwaiter().GetResult();
    }
}
