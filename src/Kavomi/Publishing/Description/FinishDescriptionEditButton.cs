/*
 * Closes the description editor once its text has passed moderation. A click ends the input,
 * validates the parsed text and then has the animator shrink the field, provided nothing has
 * changed during the wait.
 */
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
        // Kept for comparison after the wait: the user may go back to the field and write while
        // validation runs, and an answer about the old text must not close the editor over the new
        // one.
        var text = _description.GetParsedText();
        var isAccepted = await _validator.ValidateTextContent(text);
        if (isAccepted && !IsDestroyed && text == _description.GetParsedText()) _animator.AnimateShrink(); // else he writes on
    }
}
