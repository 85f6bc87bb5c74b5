namespace UIManaging.Common.InputFields;

/// <summary>Shows each digit of a code in a box of its own. The text itself stands, unseen, in the field behind the boxes.</summary>
public sealed class VerificationCodeSpecializedInputField : SpecializedInputFieldBase
{
    [Expected] private CodeBox[] _boxes = [];

    private string _shownText = "";

    public override SpecializationType Type => SpecializationType.Authentication;

    public override bool OpenKeyboardOnDisplay => true;

    protected override void OnInitialized()
    {
        base.OnInitialized();
        Show("");
    }

    /// <summary>A text that is too long, such as a pasted one, is taken back.</summary>
    protected override void OnValueChanged(string text)
    {
        if (text.Length > _boxes.Length)
        {
            SetText(_shownText);
            return;
        }

        base.OnValueChanged(text);
        Show(text);
    }

    protected override void OnUpdate()
    {
        for (var i = 0; i < _boxes.Length; i++) _boxes[i].IsNext = InputField.IsFocused && i == _shownText.Length;
    }

    private void Show(string text)
    {
        _shownText = text;
        for (var i = 0; i < _boxes.Length; i++) _boxes[i].Text = i < text.Length ? text[i].ToString() : "";
    }
}

/// <summary>One digit of a code; the next one to type is marked.</summary>
public sealed class CodeBox : Component
{
    [Expected] private Label _digit = null!;
    [Expected] private SceneObject _mark = null!;

    public string Text { set => _digit.Text = value; }

    public bool IsNext { set => _mark.SetActive(value); }
}
