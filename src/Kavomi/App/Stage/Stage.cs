/*
 * Puts a place and a cast on show and lets each part be exchanged by itself. OnStarted shows the
 * first place, makes the figures and gives them their first moves; the public methods then step on
 * through the id lists or switch the effect. Each part comes out of a bundle found by kind and id
 * below the content folder. The three counters only grow and are brought back into range by a
 * remainder when they are used.
 */
using System.Globalization;
using Engine.Documents;
using Engine.Files;

namespace Kavomi.Stage;

/// <summary>Shows places, figures and what they can do, out of the same files that the app downloads.</summary>
public sealed class Stage : Component
{
    private readonly List<Figure> _cast = [];
    private Scene? _place;
    private SceneObject? _filter, _effect;
    private int _nextPlace, _nextMove, _nextFilter;

    /// <summary>Record ids of the places to go through, and so for what follows.</summary>
    [Expected]
    public int[] Places { get; set; } = [];

    [Expected]
    public int[] Moves { get; set; } = [];

    [Expected]
    public int[] Filters { get; set; } = [];

    [Expected]
    public int Effect { get; set; }

    [Expected]
    public List<StageFigure> Figures { get; set; } = [];

    public void ShowNextPlace()
    {
        if (_place is not null) World.Current.Scenes.Unload(_place);
        // The remainder leads from the last place back to the first: three places give 0, 1, 2, 0.
        // Places needs at least one id, as a remainder by zero throws.
        var bundle = Open("SetLocationBundle", Places[_nextPlace++ % Places.Length]);
        _place = bundle.LoadScene(bundle.ScenePaths.First());
        // Only the bundle is let go; the scene loaded from it has to stay.
        bundle.Unload(withObjects: false);
    }

    public void ShowNextMove()
    {
        for (var i = 0; i < _cast.Count; i++)
        {
            // Beginning with the second one, each figure dances its own dance.
            var clip = Open("BodyAnimation", Moves[(_nextMove + i) % Moves.Length]).LoadAll<AnimationClip>()[0];
            _cast[i].GetComponent<Animator>()!.Clip = clip;
        }

        _nextMove++;
    }

    public void ShowNextFilter()
    {
        _filter?.Destroy();
        // There is one step more than there are filters, and it shows none: two filters give 0, 1,
        // none, 0. With an empty list each step shows none.
        var next = _nextFilter++ % (Filters.Length + 1);
        _filter = next < Filters.Length ? Load("CameraFilterVariant", Filters[next]).Copy() : null;
    }

    public void SwitchEffect()
    {
        if (_effect != null) _effect.Destroy();
        _effect = _effect == null ? Load("Vfx", Effect).Copy() : null;
    }

    protected override void OnStarted()
    {
        ShowNextPlace();
        // The cast must be complete before the first moves are handed out, as ShowNextMove only
        // reaches figures already in the list.
        foreach (var described in Figures) _cast.Add(Make(described));
        ShowNextMove();
    }

    private static AssetBundle Open(string kind, int id) => AssetBundle.Open(ContentFolder.PathOf($"files/{kind}/{id}/MainFile.bundle"));

    private static SceneObject Load(string kind, int id) => Open(kind, id).LoadAll<SceneObject>()[0];

    private Figure Make(StageFigure described)
    {
        var figure = Load("UmaBundle", described.Body).Copy(Transform).GetComponent<Figure>()!;
        (figure.Transform.LocalPosition, figure.Transform.LocalEulerAngles) = (described.Place, new System.Numerics.Vector3(0, described.Turn, 0));
        foreach (var item in described.Wears) figure.Wear(Load("UmaBundle", item));
        foreach (var color in described.Colors.Select(text => text.Split('='))) figure.SetColor(color[0], Color.Parse(color[1]));
        // Read with a point as the decimal mark whatever the system's language, so "0.8" means the
        // same everywhere.
        foreach (var size in described.Sizes.Select(text => text.Split('='))) figure.SetSize(size[0], float.Parse(size[1], CultureInfo.InvariantCulture));
        if (described.Expression.Length > 0) figure.GetComponentInChildren<LivelyFace>()!.Show(described.Expression);
        // A figure joins the cast only after this, so the count is that of the figures before it:
        // the seeds are 1, 8, 15 and so on, different for each.
        figure.GetComponentInChildren<LivelyFace>()!.Seed = _cast.Count * 7 + 1;
        return figure;
    }
}

/// <summary>Who stands on the stage, in what clothes.</summary>
public sealed class StageFigure
{
    [Optional]
    public int Body { get; set; } = 1;

    [Expected]
    public int[] Wears { get; set; } = [];

    /// <summary>Such as "Skin=#A86F45".</summary>
    [Optional]
    public string[] Colors { get; set; } = [];

    /// <summary>Such as "noseWidth=0.8".</summary>
    [Optional]
    public string[] Sizes { get; set; } = [];

    [Optional]
    public string Expression { get; set; } = "";

    [Optional]
    public System.Numerics.Vector3 Place { get; set; }

    [Optional]
    public float Turn { get; set; } = 180;
}
