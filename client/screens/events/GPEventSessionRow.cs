using Zorvik.Localization;
using Zorvik.UI;

namespace Zorvik.Kivo.Event.UI;

/// <summary>A session of a grand prix: the player's best there, or that it isn't open yet.</summary>
public sealed class GPEventSessionRow : Component
{
    [Authored] internal Label _best = null!;
    [Authored] internal SceneObject _lockedMark = null!;

    /// <summary>Lit while the session comes next.</summary>
    [Authored] internal Switcher _light = null!;

    /// <param name="isFirst">Open to everybody, also to who hasn't joined yet and has no progress.</param>
    public void Show(int sessionUID, GPEventSerieProfile? serie, bool isFirst)
    {
        GPEventSessionProfile? session = serie?.GetSessionProfile(sessionUID);
        bool isNext = serie is null ? isFirst : serie is { Completed: false, Locked: false } && serie.CurSessionUID == sessionUID;
        _light.Switch(isNext);
        _lockedMark.SetActive(!isNext && session is not { HasScored: true });
        _best.Text = session is not { HasScored: true } ? ""
            : session.Type == KivoEventObjectiveType.Time ? StringFormattingTools.FormatLapTime((int)(session.BestScore / 60f), session.BestScore % 60f)
            : $"P{session.BestScore:0}";
    }
}
