using Zorvik.Assets.Screens.Rewards;
using Zorvik.UI;

namespace Zorvik.Visual;

internal sealed class NewLevel : GameScreen
{
    public override string Shows => "a level that the player has reached";

    protected override void Show()
    {
        LevelUpMessage message = LevelUpScreen.Make();
        message.Transform.SetParent(Place.Transform, keepWorldPlace: false);
        message.Initialize(12);
    }
}
