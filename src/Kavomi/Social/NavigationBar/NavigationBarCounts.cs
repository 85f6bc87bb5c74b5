namespace Navigation.Bar;

/// <summary>The last numbers in the bar's bubbles, for the bar of the next page.</summary>
public sealed class NavigationBarCounts : IUserDataOwner
{
    public int Style { get; set; }

    public int Crew { get; set; }

    public void ClearUserData() => (Style, Crew) = (0, 0);
}
