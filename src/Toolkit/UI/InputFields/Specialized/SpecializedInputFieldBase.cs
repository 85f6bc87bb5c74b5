/*
 * Ties a RichInputField to a page's SpecializedInputFieldModel through an adapter made anew at
 * each initialization. The model's settings go into the adapter first, then changes and keyboard
 * statuses flow back to the model's callbacks until cleanup disposes of the adapter. Subclasses
 * name their type and may step in at OnValueChanged.
 */
namespace UIManaging.Common.InputFields;

/// <summary>A field for one kind of entry. Whether the entry is right is for its page to find out.</summary>
public abstract class SpecializedInputFieldBase : BaseContextDataView<SpecializedInputFieldModel>
{
    [Expected] private RichInputField _inputField = null!;

    [Inject] private InputFieldAdapterFactory _inputFieldAdapterFactory = null!;

    public abstract SpecializationType Type { get; }

    public virtual bool OpenKeyboardOnDisplay => false;

    protected IInputFieldAdapter InputField { get; private set; } = null!;

    /// <summary>
    /// Where OpenKeyboardOnDisplay is true, this needs the adapter, so initialization must come
    /// first.
    /// </summary>
    public virtual void Display()
    {
        SceneObject.SetActive(true);
        if (OpenKeyboardOnDisplay) Select();
    }

    public virtual void Hide() => SceneObject.SetActive(false);

    public void Select() => InputField.Select();

    public void SetText(string text) => InputField.SetTextWithoutNotify(text);

    /// <summary>
    /// Goes through Text, not SetTextWithoutNotify as SetText does, so listeners can hear of it.
    /// </summary>
    public void ClearText() => InputField.Text = "";

    /// <summary>The entry as it is to be sent.</summary>
    public virtual string ApplyTextAlterations() => InputField.Text;

    protected override void OnInitialized()
    {
        InputField = _inputFieldAdapterFactory.CreateInstance(_inputField, richTextSupport: false);
        _inputField.CharacterLimit = 0;
        // A 0 is not passed on, because RichTextInputFieldAdapter would turn it into a limit of 1.
        if (ContextData!.CharacterLimit > 0) InputField.CharacterLimit = ContextData.CharacterLimit;
        InputField.PlaceholderText = ContextData.PlaceHolderText;
        InputField.InputType = ContextData.InputType;
        InputField.ContentType = ContextData.ContentType;
        // Set before the handlers are added, so the model is not told of its own initial text.
        SetInitialText(ContextData.InitialText);
        InputField.OnValueChanged += OnValueChanged;
        InputField.OnKeyboardStatusChanged += OnKeyboardStatusChanged;
    }

    protected override void BeforeCleanup()
    {
        // Without initialization there is no adapter to let go of.
        if (!IsInitialized) return;

        InputField.OnKeyboardStatusChanged -= OnKeyboardStatusChanged;
        InputField.OnValueChanged -= OnValueChanged;
        InputField.Dispose();
    }

    protected virtual void SetInitialText(string text) => SetText(text);

    protected virtual void OnValueChanged(string text) => ContextData?.OnValueChanged?.Invoke(text);

    private void OnKeyboardStatusChanged(KeyboardStatus status)
    {
        ContextData?.OnKeyboardStatusChanged?.Invoke(status);
        if (status == KeyboardStatus.Done) ContextData?.OnKeyboardSubmit?.Invoke();
    }
}
