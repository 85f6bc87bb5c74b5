using Modules.ContentModeration;
using UIManaging.Common;

namespace UIManaging.Pages.PublishPage;

/// <summary>Ends the writing, unless moderation refuses the text.</summary>
public sealed class FinishDescriptionEditButton : ButtonBase
{
    [Expected] private DescriptionPanel _description = null!;
    [Expected] private DescriptionFieldAnimator _animator = null!;

    [Inject] private TextContentValidator _validator = null!;

    protected override void OnClick() => Run(Finish);

    private async Task Finish()
    {
        _description.InputFieldAdapter.DeactivateInputField();
        if (await _validator.ValidateTextContent(_description.GetParsedText()) && !IsDestroyed) _animator.AnimateShrink();
    }
}
