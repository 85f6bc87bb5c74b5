namespace UIManaging.Common.InputFields;

/// <summary>Shows each letter of a code in a box of its own. The text itself stands, unseen, in the field behind the boxes.</summary>
public abstract class CodeSpecializedInputField : SpecializedInputFieldBase
{
    [Expected] private CodeBox[] _boxes = [];

    public override bool OpenKeyboardOnDisplay => true;

    protected int BoxCount => _boxes.Length;

    protected string ShownText { get; private set; } = "";

    protected override void OnInitialized()
    {
        base.OnInitialized();
        Show(InputField.Text);
    }

    protected override void OnValueChanged(string text)
    {
        Show(text);
        base.OnValueChanged(text);
    }

    protected override void OnUpdate()
    {
        var next = Math.Min(ShownText.Length, _boxes.Length - 1);
        for (var i = 0; i < _boxes.Length; i++) _boxes[i].IsNext = IsInitialized && InputField.IsFocused && i == next;
    }

    private void Show(string text)
    {
        ShownText = text;
        for (var i = 0; i < _boxes.Length; i++) _boxes[i].Text = i < text.Length ? char.ToUpperInvariant(text[i]).ToString() : "";
    }
}

public sealed class VerificationCodeSpecializedInputField : CodeSpecializedInputField
{
    public override SpecializationType Type => SpecializationType.Authentication;

    /// <summary>A text that is too long, such as a pasted one, is taken back.</summary>
    protected override void OnValueChanged(string text)
    {
        if (text.Length > BoxCount) SetText(ShownText);
        else base.OnValueChanged(text);
    }
}

/// <summary>Shown in capitals; its page gets it as it was typed.</summary>
public sealed class InvitationCodeSpecializedInputField : CodeSpecializedInputField
{
    public override SpecializationType Type => SpecializationType.InvitationCode;
}

/// <summary>One letter of a code; the next one to type is marked.</summary>
public sealed class CodeBox : Component
{
    [Expected] private Label _digit = null!;
    [Expected] private SceneObject _mark = null!;

    public string Text { set => _digit.Text = value; }

    public bool IsNext { set => _mark.SetActive(value); }
}
