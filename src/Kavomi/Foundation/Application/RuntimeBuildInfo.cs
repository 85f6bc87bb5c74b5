namespace Common;

/// <summary>The number of the running build, as the settings page shows it.</summary>
public class RuntimeBuildInfo : DataAsset
{
    [Expected] private string _buildNumber = "";

    public string BuildNumber => _buildNumber;

    public void SetBuildNumber(string buildNumber) => _buildNumber = buildNumber;
}
