namespace Kavomi;

/// <summary>
/// A service of the main scene that keeps something for a user of this device beyond his logout. All are called when he has deleted his
/// account, while he is still signed in.
/// </summary>
public interface IUserDataKeeper
{
    void DeleteUserData();
}
