namespace Zorvik.Network;

/// <summary>Where the game finds its own services. The name exists on no network: the program decides what stands behind it.</summary>
public static class ServiceAddress
{
    public const string Root = "https://services.kivo.invalid";
}
