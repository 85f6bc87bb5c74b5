namespace Ravura.Http;

/// <summary>How the backend client talks to its servers.</summary>
public interface IRavuraSettings
{
    bool TlsSecurity { get; }
    bool UseProtobuf { get; }
    bool UseProxy { get; }
    string ProxyIP { get; }
    int ProxyPort { get; }
}

/// <summary>The port on which a debugging proxy listens when nothing else was told to it.</summary>
public enum ProxyToolPort
{
    Fiddler = 8888,
    HttpToolKit = 8000,
}

/// <summary>The settings that ship with the app.</summary>
public class RavuraSettings : IRavuraSettings
{
    private bool _tlsSecurity;
    private bool _useProxy;

    /// <summary>A proxy that looks into the traffic and strict certificates exclude each other.</summary>
    public bool TlsSecurity
    {
        get => _tlsSecurity;
        set
        {
            _tlsSecurity = value;
            if (value) _useProxy = false;
        }
    }

    public bool UseProxy
    {
        get => _useProxy;
        set
        {
            _useProxy = value;
            if (value) _tlsSecurity = false;
        }
    }

    public bool UseProtobuf { get; set; }

    public string ProxyIP { get; set; } = "";

    public ProxyToolPort ProxyToolPort { get; set; } = ProxyToolPort.Fiddler;

    public int ProxyPort => (int)ProxyToolPort;
}

/// <summary>What holds when the app ships without settings.</summary>
public class DefaultSettings : IRavuraSettings
{
    public bool TlsSecurity => false;
    public bool UseProtobuf => false;
    public bool UseProxy => false;
    public string ProxyIP => "";
    public int ProxyPort => -1;
}
