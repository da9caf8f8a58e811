/// <summary>Knows every car of the running race.</summary>
public sealed class VehicleManager : TrueSingleton<VehicleManager>
{
    /// <summary>All cars go back in time.</summary>
    public bool IsRewinding { get; set; }
}
