using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;
using Network;
using Zorvik.GameManagement;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

public sealed class RestRequestTests : NetTest
{
    private static readonly string[] _signing = ["authSign", "authToken", "authLogin", "supportId", "authTimestamp"];

    private ServiceRequest? _last;

    private ServiceReply Keep(ServiceRequest request)
    {
        _last = request;
        return ServiceReply.Text("") with { Cookies = new() { ["authToken"] = "t0k" } };
    }

    private string SignatureOf(string data) => SignatureOf(Encoding.UTF8.GetBytes(data));

    private string SignatureOf(byte[] data) =>
        Convert.ToHexString(SHA1.HashData([.. Encoding.UTF8.GetBytes($"{Client.AuthSecret}/Users/Saveloginst0k"), .. data]));

    private TestRequest Signed()
    {
        Client.AuthLogin = "logins";
        Client.AuthToken = "t0k";
        Client.SupportId = "s1";
        TestRequest request = Request("/Users");
        request.ServletAction = "Save";
        request.Protection = QuorHttpRestRequest.Security.All;
        return request;
    }

    /// <summary>The server computes the signature itself, from what arrives.</summary>
    [Fact]
    public void RequestSignatureCoversItsBinariesOrElseItsFields()
    {
        Services.Add("/Users/Save", Keep);
        TestRequest request = Signed();
        request.SetParameter("ä");
        request.AddField("file_name", "f");
        request.AddField("Action", "Save");
        Assert.Equal(200u, Finish(request).Code);
        Assert.Equal(_signing, _last!.Cookies.Keys);
        Assert.Equal(SignatureOf("Savef\"ä\""), _last.Cookies["authSign"]);
        Assert.Equal("t0k", _last.Cookies["authToken"]);
        Assert.Equal("logins", _last.Cookies["authLogin"]);
        Assert.Equal("s1", _last.Cookies["supportId"]);
        Assert.Matches(@"^\d\d-\d\d-\d{4} \d\d:\d\d:\d\d\.00$", _last.Cookies["authTimestamp"]);

        // If a request has binary parts, the signature covers only these, after compression.
        Manager._gzipCompress = true;
        request = Signed();
        request.AddField("Action", "Save");
        request.AddBinaryData("b", [66]);
        request.AddBinaryData("a", [65]);
        Finish(request);
        Assert.Equal(["compressed", .. _signing], _last.Cookies.Keys);
        Assert.Equal(SignatureOf([.. Gzip.Compress([65]), .. Gzip.Compress([66])]), _last.Cookies["authSign"]);
    }

    [Theory]
    [InlineData(QuorHttpRestRequest.Security.All, "other", 1011u)]
    [InlineData(QuorHttpRestRequest.Security.Sign, "other", 200u)]
    [InlineData(QuorHttpRestRequest.Security.Token, null, 1011u)]
    [InlineData(QuorHttpRestRequest.Security.Token, "t0k", 200u)]
    public void TokenProtectedRequestRejectsResponsesWithoutItsToken(QuorHttpRestRequest.Security protection, string? token, uint code)
    {
        Services.Add("/", _ => ServiceReply.Text("") with { Cookies = token is null ? [] : new() { ["authToken"] = token } });
        TestRequest request = Signed();
        request.AddField("k", "v");
        request.Protection = protection;
        Assert.Equal(code, Finish(request).Code);
        if (code != 200u)
            ExpectError("1011");
    }

    [Fact]
    public void RequestsCannotBeSignedAfterTheLogout()
    {
        Services.Add("/", Keep);
        TestRequest request = Signed();
        request.AddField("k", "v");
        Client.AuthSecret = null;
        Client.AuthToken = null;
        Client.AuthLogin = null;
        Finish(request);
        ExpectError("Cannot compute sign because one of the parameters is null.");
        ExpectError("1011");
        Assert.Equal(("", ""), (_last!.Cookies["authSign"], _last.Cookies["authToken"]));
    }

    [Fact]
    public void SignaturesAndTimestampsDoNotDependOnTheCulture()
    {
        Services.Add("/Users/Save", Keep);
        CultureInfo before = CultureInfo.CurrentCulture;
        try
        {
            // This culture sorts “Parameters” before “file_name”. The signature needs the opposite order.
            CultureInfo.CurrentCulture = new CultureInfo("en-US-POSIX");
            TestRequest request = Signed();
            request.SetParameter("p");
            request.AddField("file_name", "f");
            Finish(request);
            Assert.Equal(SignatureOf("f\"p\""), _last!.Cookies["authSign"]);

            foreach (string culture in new[] { "th-TH", "ar-SA", "fi-FI" })
            {
                CultureInfo.CurrentCulture = new CultureInfo(culture);
                Assert.Matches($@"^\d\d-\d\d-{DateTime.UtcNow.Year} \d\d:\d\d:\d\d\.\d+$", Client.GenerateTimeStamp());
            }
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
        Assert.Equal(200, Enumerable.Range(0, 200).Select(_ => Client.GenerateTimeStamp()).Distinct().Count());
        var secrets = new HashSet<string>();
        for (int i = 0; i < 200; i++)
        {
            Client.GenerateNewSecret();
            Assert.Matches(new Regex(@"^[a-zA-Z0-9+\-*/=#.:]{32,47}$"), Client.AuthSecret);
            secrets.Add(Client.AuthSecret!);
        }
        Assert.Equal(200, secrets.Count);
    }

    [Fact]
    public void OnlyTheLatestSignedRequestCanBeResent()
    {
        Services.Add("/", Keep);
        TestRequest request = Signed();
        TestRequest second = Signed();
        request.AddField("k", "v");
        second.AddField("k", "v");
        Finish(request);
        SendAgain(request, 200u);
        Finish(second);
        SendAgain(request, 400u);
        ExpectError("has already been sent earlier");
        ExpectError("is not valid, we cannot continue.");
        ExpectError(" : 400 : ");

        void SendAgain(TestRequest again, uint code)
        {
            int before = again.Completions;
            again.Restart(HttpRequestState.Pending);
            Client._AddToRequestQueue(again, again.Url, again.RequestForm, again.Headers);
            StepUntil(() => again.Completions > before);
            Assert.Equal(code, again.Code);
        }
    }

    [Fact]
    public void ReadOnlyClientRefusesWriteRequests()
    {
        Client.ClientReadState = QuorHttpRestRequest.ReadState.Read;
        TestRequest request = Request("/Users");
        request.Does = QuorHttpRestRequest.ReadState.Write;
        Assert.False(request.Perform());
        Assert.Equal(400u, request.Code);
        Assert.Equal(1, request.Completions);
        Assert.False(Client.HasRequestsRunning());
        ExpectError("Cannot execute request as the read state is not compatible with HttpClient.");

        var homeless = new QuorLogoutRestRequest();
        bool? success = null;
        homeless.LogoutEvent = (_, isDone) => success = isDone;
        Assert.False(homeless.Perform() || success != false);
        ExpectError("Cannot execute request without an HttpClient.");
    }

    [Fact]
    public void RequestPoolSendsItsRequestsAsOneHttpRequest()
    {
        Services.Add("/PoolRequest", Keep).Add("/Users/Save", _ => ServiceReply.Text("alone"));
        Client.BaseEndPoint = Root;
        Manager._useRequestsPool = true;
        QuorHttpRestRequestPool pool = Manager.CreateRequestPool(null)!;
        var calls = new List<string>();
        pool.OnRequestPoolOver = success => calls.Add($"pool {success}");
        TestRequest[] members = [.. Enumerable.Range(0, 11).Select(i => Signed())];
        for (int i = 0; i < members.Length; i++)
        {
            int number = i;
            members[i].Completed = _ =>
            {
                calls.Add($"{number}");
                if (number == 3)
                    throw new InvalidOperationException("clumsy");
            };
            members[i].AddField("Action", "Save");
            members[i].SetParameter("n", i);
            Assert.Equal(i < 10, members[i].Perform(pool));
        }
        TestRequest withFile = Signed();
        withFile.Protection = QuorHttpRestRequest.Security.None;
        withFile.AddBinaryData("file", [1]);
        Assert.True(withFile.Perform(pool) && pool.PerformPool());
        StepUntil(() => calls.Count == 11);

        Assert.Equal(["pool True", "0", "1", "2", "3", "4", "5", "6", "7", "8", "9"], calls);
        ExpectError("clumsy");
        Assert.Equal("alone", withFile.Response.Content);
        JSONArray sent = JSONNode.Parse(_last!.Fields["Queue"])!["requests"].AsArray;
        Assert.Equal((10, "/Users"), (sent.Count, sent[3]!["URL"].AsText));
        Assert.Equal("[{\"Action\":\"Save\"},{\"Parameters\":{\"n\":3}}]", sent[3]!["fields"]!.ToString());
        string[] cookies = [.. sent.Select(entry => entry!["headers"].AsArray[0]!["Cookie"].AsText)];
        Assert.StartsWith($"authSign={SignatureOf("Save{\"n\":3}")};authToken=t0k;", cookies[3]);
        var stamps = cookies.Select(cookie => cookie.Split("authTimestamp=")[1]).Append(_last.Cookies["authTimestamp"]);
        Assert.Equal(11, stamps.Distinct().Count());
        Assert.DoesNotContain(pool, Manager.GetService<TestService>()!.PendingRequests);

        pool.CancelPool();
        ExpectError("You cannot cancel a pool which has been perform already");
        QuorHttpRestRequestPool cancelled = Manager.CreateRequestPool(null)!;
        Assert.True(cancelled.PerformPool());
        cancelled.CancelPool();
        cancelled.CancelPool();
        Assert.False(cancelled.PerformPool());
        ExpectError("Cannot perform a cancelled pool.");
    }

    private sealed class PuzzledRequest() : QuorServiceRestRequest(ReadState.Read, Security.None, HttpTimeOut.Short)
    {
        protected override bool Read(HttpResponse response) => false;
    }

    [Fact]
    public void UnreadableResponseFailsOneRequestButNotItsPool()
    {
        var shared = new HttpResponse();
        bool? success = null;
        new PuzzledRequest { ResponseEvent = isDone => success = isDone }._OnHttpComplete(shared, httpSuccess: true);
        Assert.True(success == false && shared.IsSuccess());
    }

    [Fact]
    public void LocalRequestPoolWritesThePlayerProfileToTheSavegame()
    {
        var pool = new QuorLocalRestRequestPool();
        Assert.False(pool.PerformPool());
        ExpectError("Player profile cast failed");

        var profile = new QuorPlayerProfile { AuthLogin = "me", LastSelectedVehicleId = 3 };
        new SceneObject("Game").AddComponent<GameManager>().GetGameContext<IPlayerProfileGameContext>()!.PlayerProfile = profile;
        bool? success = null;
        pool.OnRequestPoolOver = isDone => success = isDone;
        Assert.True(pool.PerformPool() && success == true && !profile.IsProfileDirty());
        Assert.Contains("\"IPlayerProfile\":{\"authLogin\":\"me\"", File.ReadAllText(Path.Combine(DataFolder, "savegame.json")));
        pool.CancelPool();
        success = null;
        Assert.True(pool.PerformPool() && success is null);
    }
}
