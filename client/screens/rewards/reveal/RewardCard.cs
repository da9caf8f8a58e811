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
    [Authored] internal TranslationAnimation _flight = null!;

    /// <summary>Turns the card while it flies.</summary>
    [Authored] internal ClipPlayer _flip = null!;

    public void SetBack(PerformancePartDescription part)
    {
        _glow?.SetActive(part.Rarity >= PartRarity.Epic);
        _back.Init(part);
        if (_palette is { } colors) _back.InitColors(colors.GetRarityColor(part.Rarity));
    }

    public void Fly(Transform goal, Vector3 offset, float seconds, AnimationCurve curve, SoundClip? sound, Action? arrived)
    {
        _flight.EndAnim(allowTriggerEnd: false);
        _flight.Forget();
        if (arrived is not null) _flight.EndTranslationEvent += arrived;
        _flight.AutoUnplugNextEvent = true;
        _flight.SetGoalOffset(offset);
        _flight.Animate(null, goal, seconds, curve, sound);
    }

    public void Turn()
    {
        _flip.Stop();
        _flip.Play();
    }

    /// <summary>Lies still and straight, ready to be another card.</summary>
    public void Rest()
    {
        _flight.EndAnim(allowTriggerEnd: false);
        _flight.Forget();
        _flip.Stop();
        Transform.LocalScale = Vector3.One;
        SceneObject.SetActive(false);
    }
}
