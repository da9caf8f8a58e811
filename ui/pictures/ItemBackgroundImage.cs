namespace Zorvik.UI;

/// <summary>The background of a list row. Alternates between rows, and differs for the player's own row.</summary>
public sealed class ItemBackgroundImage : Component
{
    [Authored]
    internal Image _backgroundImage = null!;

    [Authored]
    internal Sprite _evenSprite = null!;

    [Authored]
    internal Sprite _evenCurrentPlayerSprite = null!;

    [Authored]
    internal Sprite _oddSprite = null!;

    [Authored]
    internal Sprite _oddCurrentPlayerSprite = null!;

    public void SetBackground(bool evenItem, bool isCurrentPlayer) =>
        _backgroundImage.Sprite = (evenItem, isCurrentPlayer) switch
        {
            (true, true) => _evenCurrentPlayerSprite,
            (true, false) => _evenSprite,
            (false, true) => _oddCurrentPlayerSprite,
            (false, false) => _oddSprite,
        };
}
