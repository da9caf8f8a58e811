/*
 * Shows the level-up message for level 12 at one of its animation steps. The base class builds the
 * message and plays Step; subclasses choose another step or, for gold, also set the amount.
 */
using Zorvik.Assets.Screens.Rewards;
using Zorvik.UI;

namespace Zorvik.Visual;

internal class NewLevel : GameScreen
{
    public override string Shows => "a new player level";
    protected virtual string Step => "Level";

    protected override void Show()
    {
        // Show a copy. The original was enabled before its animations existed, so it isn't subscribed to all of their events.
        LevelUpMessage made = LevelUpScreen.Make();
        LevelUpMessage message;
        made.SceneObject.SetActive(false);
        message = EngineObject.Clone(made);
        message.Transform.SetParent(Place.Transform, keepWorldPlace: false);
        message.SceneObject.SetActive(true);
        try
        {
            // No rewards are passed. When Initialize stops with this exception, the catch block
            // plays the wanted step directly.
            message.Initialize(12, null, null);
        }
        catch (PurchaseKivoReworkException)
        {
            message.GlobalAnimator!.Play(Step);
        }
    }
}

internal sealed class NewLevelThings : NewLevel
{
    public override string Shows => "the new items of a level";
    protected override string Step => "New things";
}

internal sealed class NewLevelGold : NewLevel
{
    public override string Shows => "the gold reward for a new level";
    protected override string Step => "Gold";

    protected override void Show()
    {
        base.Show();
        // The message is searched for under Place, so base.Show must have put it there first.
        Place.GetComponentInChildren<LevelUpMessage>()!.RewardButtonCounter!.Value = 25f;
    }
}
