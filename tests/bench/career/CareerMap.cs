using System.Globalization;
using System.Net.Http;
using System.Text;
using System.Text.Json.Nodes;
using Zorvik.Network;
using Keys = Zorvik.Network.QuorServer.Parameters;
using Paths = Zorvik.Network.QuorServer.EndPoints;
using What = Zorvik.Network.QuorServer.Actions;

namespace Zorvik.Benchmarks;

/// <summary>The world map of the simulated career, played through the services.</summary>
internal sealed class CareerMap
{
    private const string Secret = "secret";
    private const int Rivals = 5;

    /// <summary>The player's race time relative to the best drivers' time.</summary>
    private const float Pace = 1.08f;

    private readonly HttpMessageInvoker _client;
    private readonly string _account;
    private readonly string _token = "";

    public CareerMap(HttpMessageInvoker client, string login, string account)
    {
        _client = client;
        _account = account;
        _token = (string)
            SendRequest(
                $"{Paths.AuthLoginEndPoint}/{What.AuthLoginAction}",
                new JsonObject { [Keys.LogAuthPassword.Value] = login, [Keys.LogAuthSecret.Value] = Secret }
            )![Keys.LogAuthToken.Value]!;
    }

    /// <summary>Returns the open events and the events of the day.</summary>
    public JsonNode Open() => SendRequest($"{Paths.EventEndPoint}/{What.GetAvailableEventsAction}", [])!;

    /// <summary>Starts an event of the day. Returns false if it can't be driven now.</summary>
    public bool Begin(JsonNode daily) =>
        SendRequest($"{Paths.EventEndPoint}/{What.StartDailyEvent}", new JsonObject { [Keys.DailyEvent.Value] = daily.DeepClone() })
            is not null;

    public bool Complete(JsonNode daily) =>
        SendRequest(
            $"{Paths.EventEndPoint}/{What.CompleteDailyEvent}",
            new JsonObject { [Keys.DailyEvent.Value] = daily.DeepClone(), [Keys.Success.Value] = true }
        )
            is not null;

    /// <summary>Sends a race result to the leaderboard and collects the reward.</summary>
    /// <param name="rank">Starts at 1, among six drivers.</param>
    public void Drive(int cup, int race, CareerRace rules, int rank)
    {
        var run = new JsonObject
        {
            [Keys.GhostInfo.Value] = new JsonObject
            {
                [Keys.Event.Value] = cup,
                [Keys.Race.Value] = race,
                [Keys.Rank.Value] = rank,
                [Keys.Count.Value] = Rivals,
                [Keys.Time.Value] = (rules.BestSeconds * Pace).ToString(CultureInfo.InvariantCulture),
            },
        };
        SendRequest($"{Paths.GhostEndPoint}/{What.SaveGhostAction}", run);
        SendRequest($"{Paths.RankingEndPoint}/{What.GetInstantRewards}", run);
    }

    public void SendStars(int zone, int cup, int race, int stars) =>
        SendRequest(
            $"{Paths.PlayerProfileEndPoint}/{What.SetPlayerProgressionAction}",
            new JsonObject
            {
                [Keys.PlayerProgression.Value] = new JsonArray(
                    new JsonObject
                    {
                        [Keys.UID.Value] = zone,
                        [Keys.Discovered.Value] = true,
                        [Keys.Events.Value] = new JsonArray(
                            new JsonObject
                            {
                                [Keys.UID.Value] = cup,
                                [Keys.Races.Value] = new JsonArray(
                                    new JsonObject { [Keys.UID.Value] = race, [Keys.PlayerStars.Value] = stars }
                                ),
                            }
                        ),
                    }
                ),
            }
        );

    /// <summary>Collects the waiting rewards.</summary>
    public void Collect()
    {
        foreach (JsonNode? list in (JsonArray)SendRequest($"{Paths.RewardsEndPoint}/{What.GetRewardsAction}", [])![Keys.Rewards.Value]!)
        {
            SendRequest(
                $"{Paths.RewardsEndPoint}/{What.ConsumeRewardAction}",
                new JsonObject { [Keys.UID.Value] = (int)list![Keys.UID.Value]! }
            );
        }
    }

    /// <summary>Sends a request to the services. Returns null if they refuse it.</summary>
    private JsonNode? SendRequest(string path, JsonObject parameters)
    {
        string json = parameters.ToJsonString();
        using var message = new HttpRequestMessage(HttpMethod.Post, ServiceAddress.Root + path)
        {
            Content = new FormUrlEncodedContent([new(Keys.Parameter.Value, json)]),
        };
        (string Name, string Value)[] cookies =
        [
            (Keys.LogAuthLogin.Value, _account),
            (Keys.LogAuthToken.Value, _token),
            (Keys.GeneralParamAuthTimeStamp.Value, Guid.NewGuid().ToString("N")),
            (Keys.GeneralParamAuthSign.Value, RestSignature.Compute(Secret, path, _account, _token, Encoding.UTF8.GetBytes(json))),
        ];
        message.Headers.Add("Cookie", string.Join("; ", cookies.Select(static cookie => $"{cookie.Name}={cookie.Value}")));
        using HttpResponseMessage answer = _client.SendAsync(message, CancellationToken.None).Result;
        return answer.Headers.Contains(Server.ErrorCodeHeader) ? null : JsonNode.Parse(answer.Content.ReadAsStringAsync().Result);
    }
}
