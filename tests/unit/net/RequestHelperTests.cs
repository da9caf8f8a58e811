using System.Reflection;
using System.Runtime.CompilerServices;
using Network;
using Zorvik.Network;

namespace Zorvik.Tests.Net;

public sealed class RequestHelperTests : GameTest
{
    [Fact]
    public void RequestHelperForwardsEveryCallUnchanged()
    {
        IRequestHelper inner = DispatchProxy.Create<IRequestHelper, Recorder>();
        var recorder = (Recorder)inner;
        var helper = new RequestHelper_backend(inner);
        foreach (MethodInfo operation in typeof(IRequestHelper).GetMethods())
        {
            int number = 0;
            object?[] arguments = [.. operation.GetParameters().Select(parameter => Make(parameter.ParameterType, ++number))];
            Assert.Same(operation.ReturnType == typeof(void) ? null : recorder.Response, operation.Invoke(helper, arguments));
            Assert.Equal(operation, recorder.Operation);
            Assert.Equal(arguments, recorder.Arguments);
        }
        var emitter = (IHttpRequestEmitter)DispatchProxy.Create<IHttpRequestEmitter, Recorder>();
        Assert.Same(recorder.Response, helper.CreateRequestPool(emitter));
        Assert.Equal([emitter, true], recorder.Arguments);

        var refusal = Assert.Throws<NotImplementedException>(() => new RequestHelper_online());
        Assert.Equal("Kivo online request helper isn't implemented yet.", refusal.Message);
    }

    [Fact]
    public void NetworkCountsAsAvailableWithoutAskingThePlatform()
    {
        NetworkUtils network = NetworkUtils.Instance;
        Assert.True(network.Initialize() && network.IsNetworkAvailable() && network.InitializeNetworkConnection());
        Assert.True(!network.IsNetworkRequestOnHold() && network.HandleNetworkRequestResult().IsSuccess());
    }

    [Fact]
    public void UnsupportedRequestsFailImmediately()
    {
        var helper = new RequestHelper_backend();
        var answers = new List<string>();
        helper.PerformPingRequest(success => answers.Add($"ping {success}"));
        helper.PerformCheckFilesVersion(
            (success, hasUpdate, version, files) => answers.Add($"files {success} {hasUpdate} {version} {files is null}"),
            3
        );
        var run = new QuorGhostInfo(
            "p1",
            "Ada",
            3,
            12,
            "",
            GameManager.DunvikGameModes.TimeAttack,
            5,
            1.5f,
            null,
            61.25f,
            1,
            7,
            Platform.PC,
            false,
            true,
            null,
            null
        );
        helper.PerformUploadGhost(null!, run, (result, _) => answers.Add($"reward {result}"), result => answers.Add($"ghost {result}"));
        helper.PerformGetRewards(null!, null);
        Assert.Equal(["ping False", "files False False -1 True", "reward Failed", "ghost Failed"], answers);
        Assert.True(helper.CreateRequestPool(null, isLocal: false).PerformPool());
    }

    /// <summary>Callbacks aren't called after their receiver was destroyed. The only exception is a response with a ranking board.</summary>
    [Fact]
    public void DestroyedReceiversGetNoCallbacks()
    {
        var waiting = new SceneObject("Waiting").AddComponent<Waiting>();
        var (results, league, ranking) = (
            new LeaderBoardAsyncCallback(waiting.Hear),
            new LeagueBoardAsyncCallback(waiting.Hear),
            new RankingBoardAsyncCallback(waiting.Hear, customData: 5)
        );
        Call();
        Assert.Equal(["True results", "False league", "True 5", "True ranking"], waiting.Received);
        EngineObject.DestroyNow(waiting.SceneObject);
        waiting.Received.Clear();
        Call();
        Assert.Equal(["True ranking"], waiting.Received);

        void Call()
        {
            results.Call(true, new LeaderBoard());
            league.Call(false, new LeagueBoard(30f, true, default, false, false));
            ranking.Call(true);
            ranking.Call(true, new RankingBoard());
        }
    }

    private sealed class Waiting : Component
    {
        public List<string> Received { get; } = [];

        public void Hear(bool success, LeaderBoard? board, LeaderBoardAsyncCallback? nested, object? data) =>
            Received.Add($"{success} results");

        public void Hear(bool success, LeagueBoard? board, LeagueBoardAsyncCallback? nested, object? data) =>
            Received.Add($"{success} league");

        public void Hear(bool success, RankingBoard? board, RankingBoardAsyncCallback? nested, object? data) =>
            Received.Add($"{success} {(board is null ? data : "ranking")}");
    }

    /// <summary>Returns a value of the type. Most values depend on the number, so that the test detects swapped arguments.</summary>
    private static object? Make(Type type, int number)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return $"text {number}";
        if (type == typeof(bool))
            return true;
        if (type == typeof(int) || type == typeof(float))
            return Convert.ChangeType(number, type);
        if (type == typeof(TimeSpan))
            return TimeSpan.FromSeconds(number);
        if (type.IsEnum)
            return Enum.ToObject(type, number);
        if (type.IsArray)
            return Array.CreateInstance(type.GetElementType()!, number);
        if (type == typeof(IHttpRequestEmitter))
            return DispatchProxy.Create<IHttpRequestEmitter, Recorder>();
        if (typeof(Delegate).IsAssignableFrom(type) || type.IsAbstract)
            return null;
        return RuntimeHelpers.GetUninitializedObject(type);
    }

    public class Recorder : DispatchProxy
    {
        public QuorHttpRestRequestPool Response { get; } = new();
        public MethodInfo? Operation { get; private set; }
        public object?[]? Arguments { get; private set; }

        protected override object? Invoke(MethodInfo? operation, object?[]? arguments)
        {
            Operation = operation;
            Arguments = arguments;
            return operation!.ReturnType == typeof(void) ? null : Response;
        }
    }
}
