using Social;
using Zorvik.Common.Player;

namespace Zorvik.UI;

/// <summary>A card with a player's progress, for the choice between two saved games.</summary>
public abstract class ISavePanelThumbnail : Component
{
    public abstract void SetPortrait(Sprite? sprite);

    /// <summary>Shows the progress on this device.</summary>
    public abstract void Display(IPlayerProfile playerProfile);

    /// <summary>Shows the progress that is stored with the social account.</summary>
    public abstract void Display(QuorSocialStatusUserIdTaken account);
}
