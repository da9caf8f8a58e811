/*
 * Switches a mission's trophy between its locked and unlocked look, changing the sprite and the
 * size together in SetState.
 */
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>One of the missions that unlock a season.</summary>
public sealed class KivoUIMissionConditionItem : Component
{
    [Authored]
    internal Image _trophySprite = null!;

    [Authored]
    internal UiRect _rectTransform = null!;

    [Authored]
    internal Sprite _missionConditionLocked = null!;

    [Authored]
    internal Sprite _missionConditionUnlocked = null!;

    [Authored]
    internal float _sizeWhenLocked = 75f;

    [Authored]
    internal float _sizeWhenUnlocked = 100f;

    public void SetState(bool isUnlocked)
    {
        float size = isUnlocked ? _sizeWhenUnlocked : _sizeWhenLocked;
        _trophySprite.Sprite = isUnlocked ? _missionConditionUnlocked : _missionConditionLocked;
        // Width and height are equal, so with the default sizes the square grows from 75 to 100 on
        // unlocking.
        _rectTransform.SizeDelta = new Vector2(size, size);
    }
}
