using Transitions;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>A loading screen without tips.</summary>
public sealed class KivoUITransitionMenu : UITransitionMenu
{
    protected override void RetrieveAdequateTip() { }
}
