using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Kivo.UI;

/// <summary>
/// A card in a pack of parts. It draws only its back. After the card has turned, <see cref="PackRewardFeedback"/> places the front on it.
/// </summary>
public sealed class RewardCard : RnDUIComponent
{
    [Authored]
    internal PartBackDisplayer _back = null!;

    /// <summary>Shown around epic and legendary cards.</summary>
    [Authored]
    internal SceneObject? _glow;

    [Authored]
    internal TranslationAnimation _moveAnimation = null!;

    /// <summary>Turns the card while it moves.</summary>
    [Authored]
    internal ClipPlayer _flipPlayer = null!;

    public void SetBack(PerformancePartDescription part)
    {
        _glow?.SetActive(part.Rarity >= PartRarity.Epic);
        _back.Init(part);
        if (_palette is { } colors)
            _back.InitColors(colors.GetRarityColor(part.Rarity));
    }

    public void MoveTo(Transform goal, Vector3 offset, float seconds, AnimationCurve curve, SoundClip? sound, Action? arrived)
    {
        _moveAnimation.EndAnim(allowTriggerEnd: false);
        _moveAnimation.ClearEndListeners();
        if (arrived is not null)
            _moveAnimation.EndTranslationEvent += arrived;
        _moveAnimation.AutoUnplugNextEvent = true;
        _moveAnimation.SetGoalOffset(offset);
        _moveAnimation.Animate(null, goal, seconds, curve, sound);
    }

    public void Turn()
    {
        _flipPlayer.Stop();
        _flipPlayer.Play();
    }

    /// <summary>Resets the card, so that it can be reused.</summary>
    public void ResetCard()
    {
        _moveAnimation.EndAnim(allowTriggerEnd: false);
        _moveAnimation.ClearEndListeners();
        _flipPlayer.Stop();
        Transform.LocalScale = Vector3.One;
        SceneObject.SetActive(false);
    }
}
