using Social;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>What there is to lose: a player's progress on one card, for whoever has to choose between two.</summary>
public abstract class ISavePanelThumbnail : Component
{
    public abstract void SetPortrait(Sprite? sprite);

    /// <summary>What lies on this device.</summary>
    public abstract void Display(IPlayerProfile playerProfile);

    /// <summary>What belongs to the social account already.</summary>
    public abstract void Display(QuorSocialStatusUserIdTaken account);
}
