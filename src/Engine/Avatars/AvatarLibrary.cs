using System.Text;

namespace Engine.Avatars;

/// <summary>
/// The avatar bundles in memory and what they hold: races, clothes, recipes to begin with. Which bundles there are stands in
/// the index.
/// </summary>
public sealed class AvatarLibrary
{
    private const string RACES = "races/";
    private const string TINTS = "tints/";
    private const string TEXT_RECIPES = "recipes/";
    private const string TEXT = ".txt";

    private readonly Dictionary<string, Loaded> _bundles = [];
    private readonly HashSet<string> _loading = [];
    private readonly Dictionary<string, WardrobeRecipe> _recipes = [];
    private TaskCompletionSource _loadingEnd = new();

    public static AvatarLibrary Current => World.Current.Get<AvatarLibrary>();

    public List<AvatarBundleEntry> Index { get; } = [];

    /// <summary>Opens the file of the bundle with this name; null when there is none.</summary>
    public Func<string, Task<AssetBundle?>> FileOpener { get; set; } = _ => Task.FromResult<AssetBundle?>(null);

    /// <summary>Ends as soon as nothing is being loaded any more.</summary>
    public Task Loading => _loading.Count > 0 ? _loadingEnd.Task : Task.CompletedTask;

    public IReadOnlyCollection<string> LoadedBundles => [.. _bundles.Keys];

    /// <summary>Loads bundles with all they need. One that cannot be loaded is logged, and the others go on.</summary>
    public void Load(IEnumerable<string> names)
    {
        foreach (var name in names.Distinct().ToArray())
        {
            if (_bundles.ContainsKey(name) || !_loading.Add(name)) continue;

            Load(Index.Find(entry => entry.Name == name)?.Dependencies ?? []);
            Load(name);
        }
    }

    /// <summary>Finds the wardrobe recipes of the bundles that were loaded since the last time.</summary>
    public void Refresh()
    {
        foreach (var entry in Index)
        {
            if (!_bundles.ContainsKey(entry.Name)) continue;

            foreach (var item in entry.Items.Where(item => item.Slot.Length > 0 && !_recipes.ContainsKey(item.AssetName)))
            {
                if (FindGarment(entry) is { } garment)
                {
                    _recipes.Add(item.AssetName,
                        new WardrobeRecipe(item.AssetName, item.Slot, entry.Name, garment, _bundles[entry.Name].Tint));
                }
            }
        }
    }

    public IEnumerable<WardrobeRecipe> RecipesFor(string slot) => _recipes.Values.Where(recipe => recipe.Slot == slot);

    public WardrobeRecipe? FindRecipe(string name) => _recipes.GetValueOrDefault(name);

    public AvatarRace? FindRace(string name) =>
        _bundles.Values.SelectMany(bundle => bundle.Races).FirstOrDefault(race => race.Name == name);

    /// <summary>A recipe to begin with, out of the loaded bundles; null when there is none of that name.</summary>
    public string? FindTextRecipe(string name) =>
        _bundles.Values.Select(bundle => bundle.File.Read(TEXT_RECIPES + name + TEXT)).OfType<byte[]>().FirstOrDefault() is { } text
            ? Encoding.UTF8.GetString(text)
            : null;

    public void Unload(string name)
    {
        if (!_bundles.Remove(name, out var bundle)) return;

        foreach (var recipe in _recipes.Values.Where(recipe => recipe.Bundle == name || bundle.Objects.Contains(recipe.Template)).ToArray())
            _recipes.Remove(recipe.Name);
        foreach (var template in bundle.Objects) template.Destroy();
        bundle.File.Unload(withObjects: false);
    }

    public void UnloadAllExcept(IReadOnlyCollection<string> names)
    {
        foreach (var name in _bundles.Keys.Except(names).ToArray()) Unload(name);
    }

    /// <summary>The first object of a loaded bundle.</summary>
    internal SceneObject? FindObject(string bundle) => _bundles.GetValueOrDefault(bundle)?.Objects.FirstOrDefault();

    /// <summary>A bundle without a garment of its own lends that of one that it needs.</summary>
    private SceneObject? FindGarment(AvatarBundleEntry entry) =>
        entry.Dependencies.Prepend(entry.Name).Select(FindObject).FirstOrDefault(found => found is not null);

    private async void Load(string name)
    {
        try
        {
            var file = await FileOpener(name) ?? throw new FileNotFoundException("its file is missing");
            var objects = await file.LoadAllAsync<SceneObject>();
            _bundles[name] = new Loaded(
                file, objects, [.. LoadFolder<AvatarRace>(file, RACES)], LoadFolder<GarmentTint>(file, TINTS).FirstOrDefault());
        }
        catch (OperationCanceledException)
        {
            // Nobody wants it any more.
        }
        catch (Exception exception)
        {
            Log.Error($"The avatar bundle '{name}' cannot be loaded: {exception.Message}");
        }
        finally
        {
            _loading.Remove(name);
            if (_loading.Count == 0)
            {
                var ended = _loadingEnd;
                _loadingEnd = new TaskCompletionSource();
                ended.SetResult();
            }
        }
    }

    private static IEnumerable<T> LoadFolder<T>(AssetBundle file, string folder) where T : EngineObject =>
        file.Names.Where(name => name.StartsWith(folder, StringComparison.Ordinal)).ToArray().Select(file.Load<T>).OfType<T>();

    private sealed record Loaded(AssetBundle File, SceneObject[] Objects, AvatarRace[] Races, GarmentTint? Tint);
}
