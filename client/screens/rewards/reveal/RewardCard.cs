using Zorvik.Kivo.ResearchAndDevelopment;
using Zorvik.Kivo.ResearchAndDevelopment.UI;
using Zorvik.UI.Animation;

namespace Zorvik.Kivo.UI;

/// <summary>A card with its back up. Packs hold only as many as can be seen, and use them again.</summary>
public sealed class RewardCard : RnDUIComponent
{
    [Authored] internal PartBackDisplayer _back = null!;

    /// <summary>Around the best ones.</summary>
    [Authored(Optional = true)] internal SceneObject? _glow;
    [Authored] internal TranslationAnimation _moveAnimation = null!;

    /// <summary>Turns the card while it flies.</summary>
    [Authored] internal ClipPlayer _flipPlayer = null!;

    public void SetBack(PerformancePartDescription part)
    {
        _glow?.SetActive(part.Rarity >= PartRarity.Epic);
        _back.Init(part);
        if (_palette is { } colors) _back.InitColors(colors.GetRarityColor(part.Rarity));
    }

    public void MoveTo(Transform goal, Vector3 offset, float seconds, AnimationCurve curve, SoundClip? sound, Action? arrived)
    {
        _moveAnimation.EndAnim(allowTriggerEnd: false);
        _moveAnimation.ClearEndListeners();
        if (arrived is not null) _moveAnimation.EndTranslationEvent += arrived;
        _moveAnimation.AutoUnplugNextEvent = true;
        _moveAnimation.SetGoalOffset(offset);
        _moveAnimation.Animate(null, goal, seconds, curve, sound);
    }

    public void Turn()
    {
        _flipPlayer.Stop();
        _flipPlayer.Play();
    }

    /// <summary>Lies still and straight, ready to be another card.</summary>
    public void ResetCard()
    {
        _moveAnimation.EndAnim(allowTriggerEnd: false);
        _moveAnimation.ClearEndListeners();
        _flipPlayer.Stop();
        Transform.LocalScale = Vector3.One;
        SceneObject.SetActive(false);
    }
}
