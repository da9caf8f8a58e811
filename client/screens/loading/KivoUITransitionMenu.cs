using Transitions;

namespace Zorvik.Kivo.Transition.UI;

/// <summary>The series' loading screen. Its pictures speak for themselves: it shows no hints.</summary>
public sealed class KivoUITransitionMenu : UITransitionMenu
{
    protected override void RetrieveAdequateTip()
    {
    }
}
