using Zorvik.Kivo.Race;
using Zorvik.Kivo.Race.UI;
using Zorvik.Tests.Localization;
using Zorvik.UI;

namespace Zorvik.Tests.Race;

/// <summary>The icon that is shown while the cars of a duel ignore collisions with each other.</summary>
public sealed class CollisionSignTests : GameTest
{
    // Times at which collisions are disabled (-) or enabled (+), in tenths of a second. The icon is checked one second after the last change.
    [Theory]
    [InlineData("-0", true)]
    [InlineData("-0 +1", false)]
    [InlineData("-0 +9", false)]
    [InlineData("-0 +1 -3", true)]
    [InlineData("+0 -3", true)]
    public void IndicatorShowsWhileCollisionsAreIgnored(string changes, bool isSeen)
    {
        TestTexts.Load();
        var duel = new SceneObject("Duel").AddComponent<DuelRaceMode>();
        UIRemoveCollisionIndicator sign = Make(duel);
        int frame = 0;
        float most = 0f;
        foreach (string change in changes.Split(' '))
        {
            StepUntil(int.Parse(change[1..]) * 6);
            duel.OnIgnoreCollisionsStateChanged(change[0] == '-', null!, null!);
        }
        StepUntil(frame + 70);
        Assert.Equal(1f, most);
        Assert.Equal(isSeen ? (1f, 0f) : (0f, -300f), (sign._indicatorCanvasGroup.Alpha, sign._indicatorRectTransform.AnchoredPosition.Y));

        void StepUntil(int end)
        {
            for (; frame < end; frame++)
            {
                StepFrames(1);
                most = MathF.Max(most, sign._indicatorCanvasGroup.Alpha);
            }
        }
    }

    private static UIRemoveCollisionIndicator Make(DuelRaceMode duel)
    {
        var place = new SceneObject("Sign", typeof(UiRect), typeof(CanvasGroup), typeof(Label), typeof(LocalizedRichText));
        var sign = place.AddComponent<UIRemoveCollisionIndicator>();
        sign._indicatorRectTransform = (UiRect)place.Transform;
        sign._indicatorCanvasGroup = place.GetComponent<CanvasGroup>()!;
        sign._causeText = place.GetComponent<LocalizedRichText>()!;
        sign.Follow(duel);
        return sign;
    }
}
