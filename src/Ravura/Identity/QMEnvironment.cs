namespace Ravura;

/// <summary>The complete sets of servers that the app can work with. Numbers and names are part of stored files.</summary>
public enum QMEnvironment
{
    Production = 1,
    Stage = 2,
    Test = 3,
    Develop = 4,
    ProductionUSA = 5,
}
