using Engine.Tweens;

namespace Engine.UI;

/// <summary>Colours the edge of a text field while one types, and in another way while its text is wrong; says what is wrong.</summary>
[Needs(typeof(Image))]
public sealed class FieldFrame : Component
{
    private Color _restColor;
    private Image _image = null!;
    private TextField _field = null!;
    private string _problem = "";

    [Optional]
    public Color FocusedColor { get; set; } = Color.WHITE;

    [Optional]
    public Color ProblemColor { get; set; } = Color.WHITE;

    /// <summary>Says below the field what is wrong; hidden while nothing is.</summary>
    [Optional]
    public Label? ProblemLabel { get; set; }

    /// <summary>What is wrong with the text; empty when nothing is.</summary>
    [Optional]
    public string Problem
    {
        get => _problem;
        set
        {
            _problem = value;
            if (IsActiveAndEnabled) Refresh();
        }
    }

    protected override void OnCreated()
    {
        (_image, _field) = (GetComponent<Image>()!, GetComponent<TextField>()!);
        _restColor = _image.BorderColor;
        _field.OnBeginEdit += _ => Refresh();
        _field.OnEndEdit += _ => Refresh();
    }

    protected override void OnEnabled() => Refresh();

    private void Refresh()
    {
        if (ProblemLabel != null)
        {
            ProblemLabel.Text = _problem;
            ProblemLabel.SceneObject.SetActive(_problem.Length > 0);
        }

        var goal = _problem.Length > 0 ? ProblemColor : _field.IsFocused ? FocusedColor : _restColor;
        MotionRunner.KillAllOf(this);
        Tween.To(() => _image.BorderColor, value => _image.BorderColor = value, goal, Look.Current.GetNumber("quick")).For(this)
            .InRealTime().Play();
    }
}
