using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Network;
using Zorvik.Network;
using Zorvik.Servers;

namespace Zorvik.Tests.Net;

/// <summary>What requests send, and how their responses are read.</summary>
public sealed class HttpRequestTests : NetTest
{
    /// <summary>Returns the fields, files and cookies as the server understood them.</summary>
    private static ServiceReply Echo(ServiceRequest request) =>
        ServiceReply.Text(
            string.Join(
                '|',
                request
                    .Fields.Select(field => $"{field.Key}={field.Value}")
                    .Concat(request.Files.Select(file => $"{file.Key}:{file.Value.FileName}:{file.Value.Content.Length}"))
                    .Concat(request.Cookies.Select(cookie => $"{cookie.Key}~{cookie.Value}"))
                    .Prepend(request.Method)
            )
        );

    [Fact]
    public void FieldsFilesAndCookiesArriveAtTheServer()
    {
        Services.Add("/", Echo);
        TestRequest empty = Request();
        empty.SetCookie("a", "1");
        Assert.Equal("GET", Finish(empty).Response.Content);

        TestRequest form = Request();
        form.AddField("k", "ä&b");
        form.AddField("k", "second");
        form.SetParameter("name", "Kivo");
        form.SetParameters(new Hashtable { ["other"] = 1 });
        form.SetCookie("a", "1");
        form.SetCookie("b", "2");
        form.SetCookie("a", "3");
        Assert.Equal("a=3;b=2;", form.Headers["Cookie"]);
        Assert.Equal("POST|k=ä&b|Parameters={\"name\":\"Kivo\"}|a~3|b~2", Finish(form).Response.Content);

        TestRequest parts = Request();
        parts.AddField("k", "v");
        parts.AddBinaryData("file", [1, 2, 3], "a.nfi");
        Assert.Equal("POST|k=v|file:a.nfi:3", Finish(parts).Response.Content);

        // The request can be sent again unchanged.
        parts.Restart();
        parts.Perform();
        StepUntil(() => parts.Completions == 2);
        Assert.Equal("POST|k=v|file:a.nfi:3", parts.Response.Content);
    }

    [Fact]
    public void CookiesAreFoundByTheirExactName()
    {
        TestRequest request = Request();
        request.SetCookie("ba", "1");
        request.SetCookie("a", "x=y");
        Assert.Equal("ba=1;a=x=y;", request.Headers["Cookie"]);
        Assert.Equal((true, false), (request.ContainsCookie("a"), request.ContainsCookie("b")));
        Assert.True(request.TryGetCookieValue("a", out string value) && value == "x");
        Assert.False(request.TryGetCookieValue("c", out value) || value.Length > 0);
        foreach (string foreign in new[] { "1;admin=1", "1\r\nX-Admin: 1" })
        {
            request.SetCookie("a", foreign);
            ExpectError("The cookie a contains a semicolon or a line break");
        }
        Assert.Equal("ba=1;a=x=y;", request.Headers["Cookie"]);
    }

    [Fact]
    public void RequestParametersDoNotDependOnTheCulture()
    {
        CultureInfo before = CultureInfo.CurrentCulture;
        try
        {
            CultureInfo.CurrentCulture = new CultureInfo("de-DE");
            TestRequest request = Request();
            request.SetParameters(
                new Dictionary<string, object>
                {
                    ["share"] = 0.5f,
                    ["list"] = new JSONArray { 1 },
                    ["on"] = true,
                }
            );
            Assert.Equal("{\"share\":\"0.5\",\"list\":[1],\"on\":\"True\"}", request.Fields[0].Value);
            Assert.Throws<ArgumentException>(() => request.SetParameters(new Hashtable { ["none"] = null }));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }

    [Fact]
    public void LongRequestFieldsAreCompressed()
    {
        Services.Add("/", Echo);
        Manager._gzipCompress = true;
        string longText = new('x', 2000);
        TestRequest fields = Request();
        fields.AddField("Action", "Save");
        fields.SetParameter(longText);
        Assert.Equal($"POST|Action=Save|Parameters=\"{longText}\"|compressed~Fields", Finish(fields).Response.Content);
        Assert.True(fields.BytesOutSaved > 1900f);

        TestRequest tiny = Request();
        tiny.SetParameter("x");
        Assert.Equal("POST|Parameters=\"x\"", Finish(tiny).Response.Content);

        TestRequest binary = Request();
        binary.AddField("k", "v");
        binary.AddBinaryData("file", new byte[10], "a.bin");
        binary.AddBinaryData("empty", [], "b.bin");
        Assert.Equal("POST|k=v|file:a.bin:10|empty:b.bin:0|compressed~Binaries", Finish(binary).Response.Content);
        Assert.True(binary.BytesOutSaved < 0f);
    }

    [Fact]
    public void CompressedResponsesAreDecompressed()
    {
        string text = string.Concat(Enumerable.Repeat("häufig ", 1000));
        Services.Add("/good", _ => ServiceReply.Text(text).Compressed()).Add("/bad", _ => ServiceReply.Refusal(10026).Compressed());
        TestRequest good = Finish(Request("/good"));
        Assert.Equal(text, good.Response.Content);
        Assert.Equal(Encoding.UTF8.GetByteCount(text), good.Response.BytesContent.Length);
        Assert.True(good.BytesInSaved > 7000f);
        Assert.Equal(10026u, Finish(Request("/bad")).Code);
        Assert.Equal("", good.Response.TryGetCookie("none"));
        ExpectError("10026");
    }

    [Fact]
    public void MultipartResponseContainsItsFiles()
    {
        byte[] content = RandomNumberGenerator.GetBytes(5000);
        Services.Add("/files", _ => ServiceReply.Files([new("Ghosts/ä", "3", 12, 50, content), new("b", "4", 13, 0, [])]));
        HttpResponse reply = Finish(Request("/files")).Response;
        Assert.True(reply.IsMultiPart);
        Assert.Equal(
            [("Ghosts/ä", "3", "12", "50"), ("b", "4", "13", "0")],
            reply.MultiPartParser!.HttpParts.Select(part => (part.Filename, part.Fileversion, part.FileUniqueID, part.FileCategoryID))
        );
        Assert.Equal(content, reply.MultiPartParser.HttpParts[0].FileContent);
        Assert.Null(reply.MultiPartParser.HttpParts[1].FileContent);
    }

    [Fact]
    public void MultipartParserReadsFilesAndFields()
    {
        byte[] packed = Gzip.Compress("content"u8);
        byte[] body =
        [
            .. "--b\r\nContent-Disposition: form-data; file_name=\"f\"; compressed=\"fields\"\r\n"u8,
            .. "Content-Type: application/octet-stream\r\n"u8,
            .. packed,
            .. "--b\r\nContent-Disposition: form-data; name=\"Big Name\"\r\n\r\n a value \r\n"u8,
            .. "--b\r\nContent-Type: application/octet-stream\r\n"u8,
            .. "Content-Disposition: form-data; name=\"Raw\"\r\n\r\nx\r\n--b--\r\n"u8,
        ];
        var lines = new List<string>();
        void Remember(string message, string stackTrace, LogLevel level) => lines.Add(message);
        Log.Written += Remember;
        new HttpMultipartParser(body).DebugPrint();
        Log.Written -= Remember;
        Assert.Equal(
            ["File f : Version(), UniqueId(), Category(), Length(7) : content", "Field big name : a value", "Field raw : x"],
            lines.Select(line => line["[HttpPart] ".Length..])
        );

        Assert.Empty(new HttpMultipartParser("\r\n--b\r\nContent-Disposition: x"u8.ToArray()).HttpParts);
        Assert.Empty(new HttpMultipartParser("no line end"u8.ToArray()).HttpParts);
    }

    [Fact]
    public void DecompressedPartsShareOneSizeLimit()
    {
        byte[] packed = Gzip.Compress(new byte[60_000]);
        byte[] part =
        [
            .. "--b\r\nContent-Disposition: form-data; file_name=\"f\"; compressed=\"fields\"\r\n"u8,
            .. "Content-Type: application/octet-stream\r\n"u8,
            .. packed,
        ];
        Assert.Single(new HttpMultipartParser(part, mostBytes: 100_000).HttpParts);
        Assert.Throws<InvalidDataException>(() => new HttpMultipartParser([.. part, .. part], mostBytes: 100_000));
    }

    [Fact]
    public void FirstErrorOfARequestIsKept()
    {
        TestRequest request = Request();
        request.HandleError();
        request.RegisterError(HttpStatus.ServerParsingError);
        request.RegisterError(HttpStatus.NotFound);
        Assert.Equal((600u, "Unknown Error"), (request.Code, request.Response.ErrorMessage));
        request.OnHttpUploadProgress(1.5f);
        request.OnHttpUploadProgress(0f);
        request.OnHttpDownloadProgress(1f);
        Assert.Equal(0.5f, request.GlobalProgress);
        request.Restart();
        Assert.Equal((200u, 0f), (request.Code, request.GlobalProgress));
    }

    [Fact]
    public void ErrorHandlerReadsTheErrorTable()
    {
        var handler = new HttpErrorHandler();
        handler.LoadErrors(
            new TextAsset("errors", "500;lost\r\n# 404;remark\r404;;Not found\n500;First;more\n500;Second\n7\nten;Ten\n"u8.ToArray())
        );
        ExpectError("errors has no error code in the line \"ten;Ten\"");
        Assert.Equal("Not found", handler.GetErrorMessageFromCode(404));
        Assert.Equal("First", handler.GetErrorMessageFromCode(500));
        Assert.Equal("Unknown Error", handler.GetErrorMessageFromCode(7));

        handler.HandleError("caller", 404, "Not found");
        ExpectError("[HttpErrorHandler] caller : 404 : Not found");
        Assert.False(handler.HasPendingError);
        handler.HandleError("caller", 408, "late");
        ExpectError("late");
        Assert.True(handler.HasPendingError);
        Assert.Equal("caller : 408 : late", handler.PendingErrorMessage);
        Assert.Equal(408u, handler.PendingErrorCode);
        handler.ClearPendingError();
        Assert.False(handler.HasPendingError);
        Assert.Equal("", handler.PendingErrorMessage);
        Assert.Equal(200u, handler.PendingErrorCode);
        var strict = new QuorHttpErrorHandler();
        Assert.True(strict.RaiseError(201));
        Assert.True(strict.RaiseError(304));
        Assert.False(strict.RaiseError(200));
    }

    [Fact]
    public void RequestTracesContainNoSecrets()
    {
        ServiceReply reply = ServiceReply.Text("{\"authToken\":\"t0ken\",\"name\":\"Kivo\"}");
        Services.Add("/", _ => reply with { Cookies = new() { ["authToken"] = "t0ken" } });
        var lines = new StringBuilder();
        void Remember(string message, string stackTrace, LogLevel level) => lines.Append(message);
        Log.Written += Remember;
        Manager.NetworkDebugMode = true;
        Client.AuthToken = "t0ken";
        Client.AuthLogin = "login";
        TestRequest request = Request("/Users");
        request.Protection = QuorHttpRestRequest.Security.All;
        request.SetParameters(new Hashtable { ["authPassword"] = "passw0rd;1", ["nickname"] = "Ayla" });
        Finish(request);
        Log.Written -= Remember;
        string log = lines.ToString();
        Assert.All(["URL", "/Users", "HEADERS", "FIELDS", "Ayla", "CALLER", "RESPONSE", "Kivo", "5sec"], part =>
            Assert.Contains(part, log)
        );
        Assert.All(["t0ken", "passw0rd", ";1", Client.AuthSecret!], secret => Assert.DoesNotContain(secret, log));
    }
}
