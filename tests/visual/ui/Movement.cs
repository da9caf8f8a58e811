/*
 * Repeats the flight of a reward from one counter to another. The end of the animation calls
 * Begin, which sets the reward back to 240 and starts again.
 */
using Zorvik.Assets.Ui;
using Zorvik.UI.Animation;

namespace Zorvik.Visual;

internal sealed class FlyingAmounts : GameScreen
{
    public override string Shows => "a reward that flies into the player's account, repeatedly";

    protected override void Show()
    {
        var page = new PageFrame(Place, "MENU_RACE");
        VerticalLayout[] columns = page.Columns(1f, 1f);
        TextCounter reward = columns[0].Counter(Consumable.ResourcePoint, "LOADING_CUPS");
        TextCounter account = columns[1].Counter(Consumable.ResourcePoint, "LOADING_CUPS");
        account.Value = 12500f;
        TextCounterTransfertAnimation flight = reward.TransfersTo(account);
        // Begin is subscribed before the first start, so the first flight already leads to a
        // second.
        flight.AnimationFinishedEvent += Begin;
        Begin();

        void Begin()
        {
            reward.Value = 240f;
            flight.StartAnimation();
        }
    }
}
