using System.Collections;
using System.Diagnostics;
using Transitions;

namespace Zorvik.Kivo.MainMenu.UI;

// What players open is made ready while the loading screen still covers the menu, so that each page is there at once, also the first time.
public sealed partial class UIMainMenu
{
    /// <summary>Time that is taken of each covered frame, so that the loading screen fades without a jerk.</summary>
    private const double FrameBudgetMilliseconds = 5.0;

    private static bool IsCovered => TransitionManager.TryGetInstance is { IsInTransition: true };

    private IEnumerator PreparePages()
    {
        // The page that the player will see comes first.
        yield return null;
        long start = Stopwatch.GetTimestamp();
        foreach (IEnumerator pieces in ListPreparationSteps())
        {
            while (IsCovered && pieces.MoveNext())
            {
                if (Stopwatch.GetElapsedTime(start).TotalMilliseconds < FrameBudgetMilliseconds) continue;
                yield return null;
                start = Stopwatch.GetTimestamp();
            }
        }
    }

    private IEnumerable<IEnumerator> ListPreparationSteps()
    {
        var sent = new HashSet<Texture>();
        foreach (MainMenuPanel page in _pages)
        {
            if (page.SceneObject.ActiveSelf) continue;
            yield return page.Prepare();
            yield return UploadTextures(page, sent);
        }
        if (LeagueInfosPanel is { } leagues)
        {
            yield return leagues.Prepare();
            yield return UploadTextures(leagues, sent);
        }
        if (MenuOptionPanel?.SettingsMenuPanel is { } settings) yield return settings.Prepare();
    }

    /// <summary>To the graphics card, one in each step: with the first draw of a page all of them would go at once.</summary>
    private static IEnumerator UploadTextures(Component page, HashSet<Texture> sent)
    {
        foreach (Image shown in page.GetComponentsInChildren<Image>(includeInactive: true))
        {
            if (shown == null || shown.Sprite?.Texture is not { } picture || !sent.Add(picture)) continue;
            picture.Upload();
            yield return null;
        }
    }
}
