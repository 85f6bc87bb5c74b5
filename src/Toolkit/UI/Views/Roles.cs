namespace UIManaging.Common;

/// <summary>A view that shows one model at a time.</summary>
public interface IContextInitializable<TModel>
{
    TModel? ContextData { get; }

    bool IsInitialized { get; }

    void Initialize(TModel model);

    void CleanUp();
}

/// <summary>Something that is set up and released by its owner. Not to be mixed up with the container's start hook.</summary>
public interface IInitializable
{
    bool IsInitialized { get; }

    void Initialize();

    void CleanUp();
}

public interface IAsyncInitializable
{
    bool IsInitialized { get; }

    Task InitializeAsync(CancellationToken token = default);

    void CleanUp();
}

public interface IDisplayable
{
    bool IsDisplayed { get; }

    void Show();

    void Hide();
}
