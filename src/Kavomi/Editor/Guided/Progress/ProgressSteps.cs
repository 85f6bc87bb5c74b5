namespace UIManaging.Pages.LevelEditor;

public enum AssetSelectionProgressStepType
{
    SetLocation = 0,
    Vfx = 1,
    Sound = 2,
    Character = 3,
    CameraAnimation = 4,
    BodyAnimation = 5,
}

/// <summary>One item of a guided step's check list.</summary>
public interface IProgressStep
{
    event Action<IProgressStep> StateChanged;

    bool IsCompleted { get; }

    /// <summary>It is ticked off like the others, but the user may go on without it.</summary>
    bool IsOptional { get; }

    void Reset();
}

public abstract class BaseProgressStep<TSelectionStepType>(TSelectionStepType stepType, bool isCompleted) : IProgressStep
    where TSelectionStepType : struct, Enum
{
    private readonly bool _initialState = isCompleted;

    public event Action<IProgressStep>? StateChanged;

    public TSelectionStepType StepType => stepType;

    public bool IsOptional { get; init; }

    public bool IsCompleted
    {
        get;
        protected set
        {
            if (field == value) return;

            field = value;
            StateChanged?.Invoke(this);
        }
    } = isCompleted;

    public void Reset() => IsCompleted = _initialState;

    /// <summary>Completes the step if that is the type it stands for; another type opens it again.</summary>
    public void Validate(TSelectionStepType selectionStepType) => IsCompleted = selectionStepType.Equals(StepType);
}

public sealed class SelectAssetProgressStep(AssetSelectionProgressStepType progressType, bool isCompleted)
    : BaseProgressStep<AssetSelectionProgressStepType>(progressType, isCompleted);

/// <summary>Optional ones are completed from the start, and after each reset.</summary>
public sealed class SelectWardrobeProgressStep(WardrobeSelectionCategoryData categoryData, bool isCompleted)
    : BaseProgressStep<WardrobeSelectionProgressStepType>(categoryData.ProgressStepType, isCompleted)
{
    public WardrobeSelectionCategoryData CategoryData => categoryData;

    public void Complete() => IsCompleted = true;
}
