using Navigation.Args;
using UI.UIAnimators;

namespace Navigation.Core;

/// <summary>A page that slides in from the right and out again.</summary>
public abstract class AnimatedGenericPage<TArgs> : GenericPage<TArgs> where TArgs : PageArgs
{
    [Expected] private PageUiAnimator _pageUiAnimator = null!;

    /// <summary>Set while another page lies over this one, which then goes and comes back without moving.</summary>
    protected bool IsOtherPageOpenedOnTop { get; set; }

    public virtual void GoBack() => Manager.MoveBack();

    /// <summary>The next page slides over this one.</summary>
    protected void OpenOnTop(PageArgs args)
    {
        if (Manager.IsChangingPage) return;

        IsOtherPageOpenedOnTop = true;
        Manager.MoveNext(args, new PageTransitionArgs { SaveCurrentPageToHistory = true, HidePreviousPageOnOpen = true });
    }

    protected override void OnDisplayStart(TArgs args)
    {
        _pageUiAnimator.PrepareForDisplay();
        if (IsOtherPageOpenedOnTop || args.Backed)
        {
            IsOtherPageOpenedOnTop = false;
            _pageUiAnimator.PlayShowAnimationInstant();
            base.OnDisplayStart(args);
            return;
        }

        _pageUiAnimator.PlayShowAnimation(() => base.OnDisplayStart(args));
    }

    protected override void OnHidingBegin(Action? onComplete)
    {
        if (IsOtherPageOpenedOnTop)
        {
            base.OnHidingBegin(onComplete);
            return;
        }

        _pageUiAnimator.PlayHideAnimation(() =>
        {
            if (this != null) base.OnHidingBegin(onComplete);
            else onComplete?.Invoke();
        });
    }
}
