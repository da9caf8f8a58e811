namespace Engine;

/// <summary>The 32 layers that cameras, rays and contacts can choose by.</summary>
public static class Layers
{
    /// <summary>Rays that name no layers pass through this one. Cars are on it.</summary>
    public const int IgnoreRays = 2;

    /// <summary>The layer of the screens' canvases.</summary>
    public const int Ui = 5;

    private static readonly string[] _names = new string[32];

    static Layers()
    {
        _names[0] = "Default";
        _names[Ui] = "UI";
        _names[IgnoreRays] = "Ignore Raycast";
    }

    /// <summary>The layer's number, or -1 when no layer has that name.</summary>
    public static int Find(string name) => Array.IndexOf(_names, name);

    public static string NameOf(int layer) => _names[layer] ?? "";

    /// <summary>Names a layer. Number 31 stays free: a mask built from an unknown name means that bit.</summary>
    public static void Define(int layer, string name)
    {
        if (layer is < 0 or > 30) throw new ArgumentOutOfRangeException(nameof(layer));
        _names[layer] = name;
    }
}
