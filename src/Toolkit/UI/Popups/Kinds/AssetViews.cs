namespace UIManaging.PopupSystem.Popups;

/// <summary>A part of a popup that lists assets.</summary>
public abstract class AssetView : Component
{
    [Expected] public RectTransform ViewArea { get; private set; } = null!;

    public abstract void Setup();

    public abstract void Display();

    public abstract void Hide();

    public abstract void Reset();

    public abstract void CleanUp();
}

/// <summary>A title above the place for a group of assets.</summary>
public sealed class AssetGridView : Component
{
    [Expected] public RectTransform Content { get; private set; } = null!;

    [Expected] public Label Title { get; private set; } = null!;

    public void Setup(string title) => Title.Text = title;
}

/// <summary>The scrolling place for groups of assets.</summary>
public sealed class AssetScrollView : Component
{
    public RectTransform Content => GetComponent<ScrollView>()!.Content!;
}
