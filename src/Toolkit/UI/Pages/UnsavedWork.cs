namespace Navigation.Core;

/// <summary>
/// Keeps the user at work that is not saved yet. What comes from outside the page that holds it, such as a notice, a link or a late
/// answer, neither covers that page nor leads away from it. Leaving is up to the page, which asks first.
/// </summary>
public sealed class UnsavedWork
{
    private PageManager? _pages;
    private bool _isReleased;
    private int _departures;

    /// <summary>What has waited may be allowed by now.</summary>
    public event Action? Eased;

    public static UnsavedWork Current => World.Current.Get<UnsavedWork>();

    /// <summary>False also while the user is on the way to a page, since that one may hold work.</summary>
    public bool AllowsInterruptions => _departures == 0 && (_pages is null || !_pages.IsChangingPage && !_pages.HoldsUnsavedWork);

    /// <summary>Short messages that lead nowhere.</summary>
    public bool AllowsMessages => _pages is not { KeepsScreenFree: true };

    public bool AllowsLeaving => _isReleased || _pages is not { HoldsUnsavedWork: true };

    /// <summary>The work is taken along to the next page, saved or given up.</summary>
    public void Release() => _isReleased = true;

    /// <summary>Something is being prepared that will lead the user on.</summary>
    public void BeginDeparture() => _departures++;

    public void EndDeparture()
    {
        _departures--;
        Ease();
    }

    /// <summary>For a page that no longer keeps the screen free.</summary>
    public void Ease() => Eased?.Invoke();

    /// <summary>The way to the next page has failed.</summary>
    public void Hold() => _isReleased = false;

    internal void Follow(PageManager pages)
    {
        _pages = pages;
        pages.PageDisplayed += _ =>
        {
            Hold();
            Ease();
        };
    }
}
