using Kivo.Catalogs.TargetingMessage;
using Kivo.TargetingMessage;
using Zorvik.Catalogs.TargetingMessage;
using Zorvik.Common;
using Zorvik.Kivo.TargetingMessage;
using Zorvik.Serialization;

namespace Zorvik.Tests.Tutorial;

/// <summary>Which of the game's messages a player gets.</summary>
public sealed class GameMessageTests : GameTest
{
    private readonly TargetingMessageCatalog _catalog = DataAsset.Create<TargetingMessageCatalog>();
    private readonly KivoTargetingMessageProfile _seen = new();

    public GameMessageTests() => new SceneObject("Clock").AddComponent<ZorvikTime>()._InitializeReference(DateTime.UtcNow);

    private string Found =>
        string.Join(' ', TargetingMessageManager.FindTargetingMessageToDisplay(_catalog, _seen).Select(static message => message.UniqueID));

    [Fact]
    public void GameMessagesAreShownByPriority()
    {
        var always = new AllowChainedMessages();
        Add(1, 10, new IgnoreGlobalCooldown());
        Add(2, 20, new IgnoreGlobalCooldown());
        Add(3, 30, always);
        Add(4, 40);
        Add(5, 50, always)._enabled = false;
        Assert.Equal("3 2", Found);

        _catalog.Data.TargetingMessageGlobalCooldownIntHour = 5;
        Assert.Equal("3 2", Found);
        _seen.AddNewMessageReceived("9");
        Assert.Equal("2", Found);
        // The last message came while the clock was a year ahead.
        _seen.LastMessageReceivedTime = DateTime.UtcNow.AddYears(1);
        Assert.Equal("3 2", Found);
    }

    [Fact]
    public void MessageDelayDependsOnHowOftenItWasShown()
    {
        DelayCondition delay = new()
        {
            _hoursList = [0, 0],
            _daysList = [1, 10],
            _monthsList = [0, 0],
        };
        Add(1, 1, delay);
        Assert.Equal(("1", ""), (Found, After(0.5, times: 1)));
        Assert.Equal("1", After(1.5, times: 1));
        Assert.Equal("", After(9.5, times: 2));
        Assert.Equal("1", After(11.0, times: 3));
        delay._repeatLastDelay = false;
        Assert.Equal("", After(400.0, times: 3));
        // Delays also work across the end of a year.
        delay._monthsList = [1, 1];
        delay._daysList = [0, 0];
        Assert.Equal("1", After(400.0, times: 1));

        string After(double days, int times)
        {
            _seen.MessagesReceived = [new("1", DateTime.UtcNow.AddDays(-days), times)];
            return Found;
        }
    }

    [Theory]
    [InlineData(true, false, true, true)]
    [InlineData(true, false, false, false)]
    [InlineData(false, true, true, false)]
    public void MessageConditionsAreEvaluatedFromTheLastToTheFirst(bool first, bool second, bool third, bool expected)
    {
        ITargetingMessageCondition last = Make(third);
        ITargetingMessageCondition middle = Make(second);
        ITargetingMessageCondition head = Make(first);
        middle._hasComplementaryCondition = true;
        middle._complementaryCondition = last;
        head._hasComplementaryCondition = true;
        head._complementaryCondition = middle;
        head._operator = ITargetingMessageCondition.LogicalOperator.AND;
        Add(1, 1, head);
        Assert.Equal(expected ? "1" : "", Found);

        static ITargetingMessageCondition Make(bool isTrue) => new AlreadyTriggeredCondition { _triggered = !isTrue };
    }

    [Fact]
    public void ReceivedMessagesAreStoredOnTheDevice()
    {
        foreach (string id in new[] { "1", "2", "1" })
            _seen.AddNewMessageReceived(id);
        _seen.SetDiscountedIAPStatus(true);
        JSONClass stored = _seen.SaveToJSON();
        var copy = new KivoTargetingMessageProfile();
        Assert.True(copy.LoadFromJSON(JSONNode.Parse($"{stored}")));
        Assert.Equal(("2 1, 1 2", true), (Tell(copy), copy.HasPurchasedDiscoutedItem));
        Assert.Equal(0.0, (copy.LastMessageReceivedTime - _seen.LastMessageReceivedTime).TotalSeconds, 0.01);

        Assert.False(copy.LoadFromJSON(new JSONClass()));
        const string damaged = """
            { "targetingMessages": { "date": "soon", "targetingMessagesReceived": [ { "date": "x" }, null, { "UID": "7", "date": "01-02-2026 03:04:05.678" } ] } }
            """;
        Assert.True(copy.LoadFromJSON(JSONNode.Parse(damaged)));
        Assert.Equal(("7 1", DateTime.UnixEpoch), (Tell(copy), copy.LastMessageReceivedTime));

        static string Tell(KivoTargetingMessageProfile profile) =>
            string.Join(", ", profile.MessagesReceived.Select(static seen => $"{seen.MessageId} {seen.TriggerCount}"));
    }

    [Fact]
    public void MessageCatalogIsReadBackFromItsFile()
    {
        Add(
            1,
            7,
            new ShopPromoCondition { _itemUID = "x" },
            new RankingCondition
            {
                _comparison = ITargetingMessageCondition.Operator.Inferior,
                _operator = ITargetingMessageCondition.LogicalOperator.AND,
            }
        );
        TargetingMessageDescription copy = Assert.Single(
            DtdTools.Deserialize<TargetingMessageCatalogData>(DtdTools.Serialize(_catalog.Data))!.Descriptions
        );
        Assert.Equal((1, 7, 2), (copy.UniqueID, copy.Priority, copy._conditions.Count));
        Assert.Equal("x", Assert.IsType<ShopPromoCondition>(copy._conditions[0])._itemUID);
        Assert.Equal(
            (ITargetingMessageCondition.Operator.Inferior, ITargetingMessageCondition.LogicalOperator.AND),
            copy._conditions[1] is RankingCondition ranking ? (ranking._comparison, ranking._operator) : default
        );
    }

    private TargetingMessageDescription Add(int id, int priority, params ITargetingMessageCondition[] conditions)
    {
        var message = new TargetingMessageDescription(id) { _priority = priority, _conditions = [.. conditions] };
        _catalog.SetDescription(message);
        return message;
    }
}
