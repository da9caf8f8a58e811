using Engine;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.UI;

namespace Zorvik.Tests;

/// <summary>Presses the buttons that lead to the next session of a grand prix.</summary>
public static class NextSession
{
    /// <summary>Presses the next button, if there is one. Can be called repeatedly until the menu is closed.</summary>
    public static void PressNext()
    {
        // New points are counted up first, so wait for them.
        if (Scenes.FindComponent<GPEventFriezeRewardSubPanel>() is { } band)
        {
            if (band._skipIncrementButton.SceneObject.ActiveSelf)
                band._skipIncrementButton.Clicked.Invoke();
            else if (!GPEventManager.Instance.SeasonalContentProfiles!.OfType<GPEventProfile>().Any(static profile => profile.HasNewPoints))
                band._continueButton.Clicked.Invoke();
            return;
        }
        if (Scenes.FindComponent<GPEventUISeriesSubPanel>() is not { } page)
            return;
        if (Array.Find([page._qualifSerie, page._raceStartSerie, page._raceEndSerie], static row => row.IsNext) is { } next)
            next._playButton.Clicked.Invoke();
        else if (GPEventRetryPopup.Instance._popup.IsOpen)
            GPEventRetryPopup.Instance.OnBuyButton();
        else
            page.OnResetButtonClicked();
    }
}
