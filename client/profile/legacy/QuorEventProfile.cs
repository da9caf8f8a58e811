/// <summary>An event of the world map as the framework's earlier player sees it.</summary>
public sealed class QuorEventProfile
{
    public int UniqueID { get; set; }

    /// <summary>Another one takes its place tomorrow.</summary>
    public bool IsDailyEvent { get; set; }

    /// <summary>The stars that the player had when the event opened for him.</summary>
    public int ParentStar { get; set; }

    // Universal time.
    public DateTime StartDate { get; set; } = DateTime.MinValue;
    public DateTime EndDate { get; set; } = DateTime.MaxValue;
}
