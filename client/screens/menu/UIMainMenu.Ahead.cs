using System.Collections;
using System.Diagnostics;
using Transitions;

namespace Zorvik.Kivo.MainMenu.UI;

// Prepares the pages while the loading screen still covers the menu, so that they open without delay.
public sealed partial class UIMainMenu
{
    /// <summary>Time per frame for the preparation, short enough for the loading screen to fade smoothly.</summary>
    private const double FrameBudgetMilliseconds = 5.0;

    private static bool IsCovered => TransitionManager.TryGetInstance is { IsInTransition: true };

    private IEnumerator PreparePages()
    {
        // Let the first page appear first.
        yield return null;
        long start = Stopwatch.GetTimestamp();
        foreach (IEnumerator pieces in ListPreparationSteps())
        {
            while (IsCovered && pieces.MoveNext())
            {
                if (Stopwatch.GetElapsedTime(start).TotalMilliseconds < FrameBudgetMilliseconds)
                    continue;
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
            if (page.SceneObject.ActiveSelf)
                continue;
            yield return page.Prepare();
            yield return UploadTextures(page, sent);
        }
        if (LeagueInfosPanel is { } leagues)
        {
            yield return leagues.Prepare();
            yield return UploadTextures(leagues, sent);
        }
        if (MenuOptionPanel?.SettingsMenuPanel is { } settings)
            yield return settings.Prepare();
    }

    /// <summary>Uploads one texture per step. Otherwise all of them would be uploaded when the page is first drawn.</summary>
    private static IEnumerator UploadTextures(Component page, HashSet<Texture> sent)
    {
        foreach (Image shown in page.GetComponentsInChildren<Image>(includeInactive: true))
        {
            if (shown == null || shown.Sprite?.Texture is not { } picture || !sent.Add(picture))
                continue;
            picture.Upload();
            yield return null;
        }
    }
}
