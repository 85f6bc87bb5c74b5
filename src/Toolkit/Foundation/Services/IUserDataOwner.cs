namespace Kavomi;

/// <summary>A service of the main scene that holds something of the signed-in user. All are called at the logout.</summary>
public interface IUserDataOwner
{
    void ClearUserData();
}
