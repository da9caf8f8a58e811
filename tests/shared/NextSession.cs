using Engine;
using Zorvik.Kivo.Event;
using Zorvik.Kivo.Event.UI;
using Zorvik.UI;

namespace Zorvik.Tests;

/// <summary>Presses what leads on to the next session of the grand prix on the screen: the way into it, another try, the start.</summary>
public static class NextSession
{
    /// <summary>As often as one likes, until the menu is gone.</summary>
    public static void GoOn()
    {
        // New points run first, when it is their turn.
        if (Scenes.FindComponent<GPEventFriezeRewardSubPanel>() is { } band)
        {
            if (band._skipIncrementButton.SceneObject.ActiveSelf) band._skipIncrementButton.Clicked.Invoke();
            else if (!GPEventManager.Instance.SeasonalContentProfiles!.OfType<GPEventProfile>().Any(static profile => profile.HasNewPoints)) band._continueButton.Clicked.Invoke();
            return;
        }
        if (Scenes.FindComponent<GPEventUISeriesSubPanel>() is not { } page) return;
        if (Array.Find([page._qualifSerie, page._raceStartSerie, page._raceEndSerie], static row => row.IsNext) is { } next) next._playButton.Clicked.Invoke();
        else if (GPEventRetryPopup.Instance._popup.IsOpen) GPEventRetryPopup.Instance.OnBuyButton();
        else page.OnResetButtonClicked();
    }
}
