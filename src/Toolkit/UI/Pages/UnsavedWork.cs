namespace Navigation.Core;

/// <summary>
/// Keeps the user at work that is not saved yet. What comes from outside the page that holds it, such as a notice, a link or a late
/// answer, neither covers that page nor leads away from it. Leaving is up to the page, which asks first.
/// </summary>
public sealed class UnsavedWork
{
    private PageManager? _pages;
    private bool _isReleased;

    /// <summary>Whatever has waited may come now.</summary>
    public event Action? InterruptionsAllowed;

    public static UnsavedWork Current => World.Current.Get<UnsavedWork>();

    /// <summary>False also while a page is on its way, since that one may hold work.</summary>
    public bool AllowsInterruptions => _pages is null || !_pages.IsChangingPage && !_pages.HoldsUnsavedWork;

    public bool AllowsLeaving => _isReleased || _pages is not { HoldsUnsavedWork: true };

    /// <summary>The work is taken along to the next page, saved or given up.</summary>
    public void Release() => _isReleased = true;

    /// <summary>The way to the next page has failed.</summary>
    public void Hold() => _isReleased = false;

    internal void Follow(PageManager pages)
    {
        _pages = pages;
        pages.PageDisplayed += _ =>
        {
            Hold();
            if (AllowsInterruptions) InterruptionsAllowed?.Invoke();
        };
    }
}
