namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Whether a card may be put somewhere, and why not.</summary>
public enum PartSnapAuthorization
{
    Authorized = 0,
    WrongCategory = 1,
    NotEnoughResearchPoints = 2,

    /// <summary>Refused without a word.</summary>
    SilentLock = 3,
    WrongRarity = 4,
}

/// <param name="hover">The card has come, or has gone.</param>
/// <param name="hoveringPart">The card that is carried.</param>
/// <param name="currentPart">The one that lies there already.</param>
public delegate void PartHoverDelegate(bool hover, PerformancePartUI hoveringPart, PerformancePartUI? currentPart, PartSnapAuthorization authorization);

/// <summary>A place to which cards can be carried.</summary>
public interface IRnDHoverable
{
    Transform Transform { get; }
    bool IsLocked { get; }

    /// <summary>The card that lies there.</summary>
    PerformancePartUI? PartUI { get; }

    event PartHoverDelegate PartHoverEvent;

    void OnPartEnter(PerformancePartUI part);
    void OnPartExit(PerformancePartUI part);
    void OnPartDrop(PerformancePartUI part);

    /// <summary>Whether that card could be put there at all.</summary>
    bool AreCompatible(PerformancePartUI part);
}
