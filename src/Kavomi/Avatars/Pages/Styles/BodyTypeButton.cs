/*
 * Ties a button to the gender that Init gives it: a tap raises ButtonClick with that gender, and
 * Refresh shows the indicator if the selected gender equals it.
 */
using Extensions;
using Ravura.Models.ClientServer.StartPack.Metadata;

namespace UIManaging.Pages.CharacterStyleSelection;

public sealed class BodyTypeButton : Component
{
    [Expected] private Button _button = null!;
    [Expected] private SceneObject _selectedIndicator = null!;

    private Gender? _gender;

    public event Action<Gender>? ButtonClick;

    [Expected] public string GenderIdentifier { get; private set; } = "";

    /// <summary>Hidden without a gender.</summary>
    public void Init(Gender? gender)
    {
        _gender = gender;
        // Hiding also keeps a tap from raising ButtonClick with null.
        SceneObject.SetActive(gender is not null);
    }

    public void Refresh(Gender selectedGender) => _selectedIndicator.SetActive(selectedGender == _gender);

    protected override void OnCreated() => _button.OnClick += () => ButtonClick?.Invoke(_gender!);
}
