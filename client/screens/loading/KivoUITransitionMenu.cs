using Transitions;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>The loading screen of the series. It shows no tips.</summary>
public sealed class KivoUITransitionMenu : UITransitionMenu
{
    protected override void RetrieveAdequateTip()
    {
    }
}
