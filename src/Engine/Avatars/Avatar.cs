using System.Numerics;
using Engine.Rendering;

namespace Engine.Avatars;

/// <summary>
/// A character that is made from a recipe: the body of its race, shaped, coloured and dressed. What is set here is data at
/// first; a build shows it. Builds end in a later frame, always with <see cref="CharacterUpdated"/>.
/// </summary>
public sealed class Avatar : Component
{
    public const string BODY = "body";

    /// <summary>A colour such as "Shirts dye" replaces the main colour of what is worn in that slot, unless it is clear.</summary>
    public const string DYE = " dye";

    /// <summary>Colours named "garment/surface" belong to one garment alone.</summary>
    private const char GARMENT = '/';

    private readonly SortedDictionary<string, WardrobeRecipe> _wardrobe = new(StringComparer.Ordinal);
    private readonly SortedDictionary<string, Color32> _colors = new(StringComparer.Ordinal);
    private readonly SortedDictionary<string, DnaSetter> _dna = new(StringComparer.Ordinal);
    private readonly Dictionary<string, Shown> _shown = [];
    private Work _work;
    private AvatarRace? _shownRace;
    private Figure? _figure;

    public Avatar() => Data = new AvatarData(this);

    [Flags]
    private enum Work
    {
        None = 0,
        Any = 1,
        Recipe = 2,
        Dna = 4,
    }

    /// <summary>The slots of <see cref="Data"/> are ready, and nothing of them shows yet. May ask for another build.</summary>
    public event Action<AvatarData>? RecipeUpdated;

    /// <summary>After each build that made or dressed the body.</summary>
    public event Action<AvatarData>? CharacterCreated;

    public event Action<AvatarData>? DnaUpdated;

    /// <summary>At the end of every build and update, also when nothing has changed.</summary>
    public event Action<AvatarData>? CharacterUpdated;

    public AvatarData Data { get; }

    public string ActiveRace { get; set; } = "";

    /// <summary>What is worn, by slot.</summary>
    public IReadOnlyDictionary<string, WardrobeRecipe> Wardrobe => _wardrobe;

    /// <summary>The colours that can be chosen for the avatar, by name.</summary>
    public IReadOnlyDictionary<string, Color32> SharedColors => _colors.Where(color => !color.Key.Contains(GARMENT)).ToDictionary();

    /// <summary>Empty until the body was built.</summary>
    public IReadOnlyDictionary<string, DnaSetter> Dna => _dna;

    /// <summary>A build or update was asked for, and comes with one of the next frames.</summary>
    public bool IsBuilding => _work != Work.None;

    public void SetSlot(WardrobeRecipe recipe) => _wardrobe[recipe.Slot] = recipe;

    public void ClearSlot(string slot) => _wardrobe.Remove(slot);

    public void ClearSlots() => _wardrobe.Clear();

    /// <summary>Shows with the next update.</summary>
    public void SetColor(string name, Color32 color) => _colors[name] = color;

    /// <summary>Takes over a recipe and builds it. Clothes that no loaded bundle holds are left out.</summary>
    public void Import(AvatarRecipe recipe)
    {
        if (recipe.Race.Length > 0) ActiveRace = recipe.Race;
        _wardrobe.Clear();
        foreach (var worn in recipe.Wardrobe)
        {
            if (AvatarLibrary.Current.FindRecipe(worn.Recipe) is { } found) SetSlot(found);
        }

        _colors.Clear();
        foreach (var (name, text) in recipe.Colors)
        {
            if (Color.TryParse(text, null, out var color)) _colors[name] = color;
        }

        foreach (var setter in _dna.Values) setter.Set(0.5f);
        foreach (var (name, value) in recipe.Dna) AddDna(name).Set(value);
        Build();
    }

    public AvatarRecipe GetRecipe()
    {
        var recipe = new AvatarRecipe { Race = ActiveRace };
        foreach (var (name, setter) in _dna) recipe.Dna.Add(name, setter.Value);
        foreach (var (name, color) in _colors) recipe.Colors.Add(name, $"#{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}");
        recipe.Wardrobe.AddRange(_wardrobe.Select(worn => new WardrobeSetting(worn.Key, worn.Value.Name)));
        return recipe;
    }

    /// <summary>Makes the body and dresses it anew.</summary>
    public void Build()
    {
        ListSlots();
        Request(Work.Recipe | Work.Dna);
    }

    /// <summary>Shows changed colours and, if they were changed too, the measures of the body.</summary>
    public void ForceUpdate(bool dna) => Request(dna ? Work.Dna : Work.Any);

    /// <summary>Forgets who listens to its builds, and what it could be changed from. The body stays as it is.</summary>
    public void ReleaseData()
    {
        (RecipeUpdated, CharacterUpdated, DnaUpdated) = (null, null, null);
        Data.Slots.Clear();
    }

    private void Request(Work work)
    {
        if (_work == Work.None) World.Current.MainThread.Post(Update);
        _work |= work | Work.Any;
    }

    private void Update()
    {
        if (this == null) return;

        var work = _work;
        _work = Work.None;
        try
        {
            Show(work);
        }
        catch (Exception exception)
        {
            // Whoever waits for the build goes on.
            Log.Exception(exception);
        }

        Data.Complete();
        CharacterUpdated?.Invoke(Data);
    }

    private void Show(Work work)
    {
        if (work.HasFlag(Work.Recipe))
        {
            RecipeUpdated?.Invoke(Data);
            if (AvatarLibrary.Current.FindRace(ActiveRace) is { } race) MakeBody(race);
            if (_figure is null) Log.Error($"The avatar '{Name}' gets no body: no loaded bundle holds the race '{ActiveRace}'.");
        }

        if (_figure is not null)
        {
            Dress();
            foreach (var shown in _shown.Values) shown.Paint(ColorOf);
            foreach (var setter in _dna.Values.Where(setter => setter.IsChanged)) _figure.SetSize(setter.Name, setter.Apply());
        }

        if (work.HasFlag(Work.Recipe)) CharacterCreated?.Invoke(Data);
        if (work.HasFlag(Work.Dna)) DnaUpdated?.Invoke(Data);
    }

    private DnaSetter AddDna(string name) => _dna.TryGetValue(name, out var known) ? known : _dna[name] = new DnaSetter(name, 0.5f);

    /// <summary>The overlays keep their colours: who sets them does so once.</summary>
    private void ListSlots()
    {
        var race = AvatarLibrary.Current.FindRace(ActiveRace) ?? _shownRace;
        var former = Data.Slots.Find(slot => slot.Name == BODY)?.Overlays ?? [];
        Data.Slots.Clear();
        Data.Slots.Add(new AvatarSlot(BODY,
            [.. race?.Overlays.Select(name => former.FirstOrDefault(overlay => overlay.Name == name) ?? new AvatarOverlay(name)) ?? []]));
        Data.Slots.AddRange(_wardrobe.Keys.Select(slot => new AvatarSlot(slot, [])));
    }

    private void MakeBody(AvatarRace race)
    {
        if (_figure is not null && race.Body == _shownRace!.Body
            && (race.Scale, race.HeadScale) == (_shownRace.Scale, _shownRace.HeadScale))
        {
            // Others may hold its bones.
            _shownRace = race;
            _figure.SetBuild(race.Build);
            return;
        }

        if (AvatarLibrary.Current.FindObject(race.Body) is not { } template)
        {
            Log.Error($"The avatars of '{race.Name}' have no body: the bundle '{race.Body}' is not loaded.");
            return;
        }

        foreach (var part in Transform.Children.ToArray()) part.SceneObject.DestroyNow();
        if (_figure is not null) _figure.DestroyNow();
        GetComponent<GroundShadow>()?.DestroyNow();
        _shown.Clear();
        ObjectCopier.CopyInto(template, SceneObject);
        _shownRace = race;
        _figure = GetComponent<Figure>();
        if (_figure is null) return;

        _figure.SetBuild(race.Build);
        _shown.Add(BODY, new Shown(null, BODY, SceneObject));
        foreach (var bone in Transform.Children.Where(child => child.SceneObject.GetComponent<Renderer>() is null))
            bone.LocalScale = new Vector3(race.Scale);
        if (Transform.FindDeep("Head") is { } head) head.LocalScale = new Vector3(race.HeadScale);
        var shapes = _figure.Skins.SelectMany(skin => skin.Mesh?.BlendShapes ?? []).Select(shape => shape.Name);
        foreach (var name in shapes.Where(name => name.StartsWith(Figure.SIZE, StringComparison.Ordinal)))
            AddDna(name[Figure.SIZE.Length..]);
        foreach (var setter in _dna.Values) setter.Set(setter.Value);
        // Bones are new, and whoever moved the old ones must find them.
        if (GetComponent<Animator>() is { } animator) animator.Rebind();
    }

    private void Dress()
    {
        var overlays = Data.Slots.Find(slot => slot.Name == BODY)?.Overlays.Where(overlay => overlay.IsVisible)
            .Select(overlay => overlay.Name).ToArray() ?? [];
        foreach (var (key, shown) in _shown.Where(entry => entry.Key != BODY).ToArray())
        {
            if (shown.Recipe is { } recipe ? _wardrobe.GetValueOrDefault(key) == recipe : overlays.Contains(key)) continue;

            _figure!.TakeOff(shown.Slot);
            _shown.Remove(key);
        }

        foreach (var name in overlays) Wear(name, AvatarLibrary.Current.FindObject(name), null);
        foreach (var (slot, recipe) in _wardrobe) Wear(slot, recipe.Template, recipe);
    }

    /// <summary>What is worn already stays, also after its bundle was unloaded.</summary>
    private void Wear(string key, SceneObject? template, WardrobeRecipe? recipe)
    {
        if (_shown.ContainsKey(key) || template == null) return;

        var garment = _figure!.Wear(template);
        recipe?.Tint?.Cover(garment);
        _shown.Add(key, new Shown(recipe, garment.Slot, garment.SceneObject));
    }

    /// <summary>A dye goes before a garment's own colour, and that before one that is shared.</summary>
    private Color32? ColorOf(WardrobeRecipe? recipe, string surface, bool isMain)
    {
        if (isMain && recipe is not null && _colors.TryGetValue(recipe.Slot + DYE, out var dye) && dye.A > 0) return dye;
        if (recipe is not null && _colors.TryGetValue($"{recipe.Name}{GARMENT}{surface}", out var own)) return own;
        if (recipe?.Tint?.Colors.FirstOrDefault(color => color.StartsWith(surface + "=", StringComparison.Ordinal)) is { } tint)
            return Color.Parse(tint[(surface.Length + 1)..]);

        foreach (var (name, color) in _colors)
        {
            if (color.A > 0 && (name == surface || _shownRace!.SurfaceOf(name) == surface)) return color;
        }

        return null;
    }

    /// <summary>What can be seen of the body or a garment, with the colours that it came in.</summary>
    private sealed class Shown(WardrobeRecipe? recipe, string slot, SceneObject part)
    {
        private readonly (SkinnedMeshRenderer Renderer, Color[] Colors)[] _surfaces =
            [.. part.GetComponentsInChildren<SkinnedMeshRenderer>(true)
                .Select(renderer => (renderer, renderer.SharedMaterials.Select(material => material.Color).ToArray()))];

        public WardrobeRecipe? Recipe => recipe;

        public string Slot => slot;

        public void Paint(Func<WardrobeRecipe?, string, bool, Color32?> colorOf)
        {
            foreach (var (renderer, colors) in _surfaces)
            {
                for (var i = 0; i < colors.Length; i++)
                {
                    Color color = colorOf(recipe, renderer.SharedMaterials[i].Name, colors[i] == _surfaces[0].Colors[0]) ?? colors[i];
                    if ((Color32)renderer.SharedMaterials[i].Color != (Color32)color) renderer.Materials[i].Color = color;
                }
            }
        }
    }
}
