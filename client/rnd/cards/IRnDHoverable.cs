namespace Zorvik.Kivo.ResearchAndDevelopment.UI;

/// <summary>Whether a card may be placed somewhere, or the reason why not.</summary>
public enum PartSnapAuthorization
{
    Authorized = 0,
    WrongCategory = 1,
    NotEnoughResearchPoints = 2,

    /// <summary>Refused without a message.</summary>
    SilentLock = 3,
    WrongRarity = 4,
}

/// <param name="hover">True if the card has entered the area, false if it has left it.</param>
/// <param name="hoveringPart">The card that is dragged.</param>
/// <param name="currentPart">The card that is already there.</param>
public delegate void PartHoverDelegate(
    bool hover,
    PerformancePartUI hoveringPart,
    PerformancePartUI? currentPart,
    PartSnapAuthorization authorization
);

/// <summary>An area on which cards can be dropped.</summary>
public interface IRnDHoverable
{
    Transform Transform { get; }
    bool IsLocked { get; }

    /// <summary>The card in this area.</summary>
    PerformancePartUI? PartUI { get; }

    event PartHoverDelegate PartHoverEvent;

    void OnPartEnter(PerformancePartUI part);
    void OnPartExit(PerformancePartUI part);
    void OnPartDrop(PerformancePartUI part);

    /// <summary>Returns whether this kind of card can be placed in this area at all.</summary>
    bool AreCompatible(PerformancePartUI part);
}
