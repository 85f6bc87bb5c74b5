/*
 * Builds one GenericResetAlgorithm for each class in LevelEntities.TYPES when constructed, then
 * only looks them up by exact class. Other classes get the default, which clears just their own
 * id.
 */
namespace Extensions;

/// <summary>Knows how the ids of each class are cleared.</summary>
public class ResetAlgorithmProvider
{
    private readonly Dictionary<Type, ResetAlgorithm> _algorithms = [];
    private readonly ResetAlgorithm _default = new SimplestResetMainIdAlgorithm();

    public ResetAlgorithmProvider() => SetupAlgorithms();

    public ResetAlgorithm GetAlgorithm(Type targetType) => _algorithms.GetValueOrDefault(targetType, _default);

    private void SetupAlgorithms()
    {
        foreach (var type in LevelEntities.TYPES) AddAlgorithm(type, LevelEntities.TYPES);
    }

    private void AddAlgorithm(Type modelType, Type[] childTypes)
    {
        var algorithm = typeof(GenericResetAlgorithm<>).MakeGenericType(modelType);
        // The brackets make childTypes one constructor argument; passed bare, the array would be
        // spread into several.
        _algorithms.Add(modelType, (ResetAlgorithm)Activator.CreateInstance(algorithm, [childTypes])!);
    }
}
