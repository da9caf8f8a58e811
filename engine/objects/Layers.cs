namespace Engine;

/// <summary>The 32 layers by which cameras, rays and contacts can be filtered.</summary>
public static class Layers
{
    /// <summary>Ignored by rays that don't specify layers. Contains the cars.</summary>
    public const int IgnoreRays = 2;

    /// <summary>The layer of the UI canvases.</summary>
    public const int Ui = 5;

    private static readonly string[] _names = new string[32];

    static Layers()
    {
        _names[0] = "Default";
        _names[Ui] = "UI";
        _names[IgnoreRays] = "Ignore Raycast";
    }

    /// <summary>Returns the index of a layer, or -1 if there is none with that name.</summary>
    public static int Find(string name) => Array.IndexOf(_names, name);

    public static string NameOf(int layer) => _names[layer] ?? "";

    /// <summary>Names a layer. Layer 31 must stay empty, because masks for unknown layer names select it.</summary>
    public static void Define(int layer, string name)
    {
        if (layer is < 0 or > 30)
            throw new ArgumentOutOfRangeException(nameof(layer));
        _names[layer] = name;
    }
}
