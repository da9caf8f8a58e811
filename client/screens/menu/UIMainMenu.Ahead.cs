using System.Collections;
using System.Diagnostics;
using Transitions;

namespace Zorvik.Kivo.MainMenu.UI;

// What players open is made ready while the loading screen still covers the menu, so that each page is there at once, also the first time.
public sealed partial class UIMainMenu
{
    /// <summary>Time that is taken of each covered frame, so that the loading screen fades without a jerk.</summary>
    private const double MostMilliseconds = 5.0;

    private static bool IsCovered => TransitionManager.TryGetInstance is { IsInTransition: true };

    private IEnumerator GetPagesReady()
    {
        // The page that the player will see comes first.
        yield return null;
        long start = Stopwatch.GetTimestamp();
        foreach (IEnumerator pieces in ListPieces())
        {
            while (IsCovered && pieces.MoveNext())
            {
                if (Stopwatch.GetElapsedTime(start).TotalMilliseconds < MostMilliseconds) continue;
                yield return null;
                start = Stopwatch.GetTimestamp();
            }
        }
    }

    private IEnumerable<IEnumerator> ListPieces()
    {
        var sent = new HashSet<Texture>();
        foreach (MainMenuPanel page in _pages)
        {
            if (page.SceneObject.ActiveSelf) continue;
            yield return page.GetReady();
            yield return SendPictures(page, sent);
        }
        if (LeagueInfosPanel is { } leagues)
        {
            yield return leagues.GetReady();
            yield return SendPictures(leagues, sent);
        }
        if (MenuOptionPanel?.SettingsMenuPanel is { } settings) yield return settings.GetReady();
    }

    /// <summary>To the graphics card, one in each step: with the first draw of a page all of them would go at once.</summary>
    private static IEnumerator SendPictures(Component page, HashSet<Texture> sent)
    {
        foreach (Image shown in page.GetComponentsInChildren<Image>(includeInactive: true))
        {
            if (shown == null || shown.Sprite?.Texture is not { } picture || !sent.Add(picture)) continue;
            picture.Upload();
            yield return null;
        }
    }
}
