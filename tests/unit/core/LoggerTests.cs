using System.Text.RegularExpressions;

namespace Zorvik.Tests.Core;

public sealed class LoggerTests : EngineTest
{
    private readonly string _folder;

    public LoggerTests()
    {
        _folder = Path.Combine(DataFolder, "Logs");
        Logger.SetMainThread(Thread.CurrentThread);
        Logger.EnableFileLog = true;
    }

    public override void Dispose()
    {
        Logger.EnableFileLog = false;
        base.Dispose();
    }

    [Fact]
    public void LogFileContainsFormattedEntriesOfTheMainThread()
    {
        Logger.LogWarning("Tag", "<color=yellow>careful</color> <color=red>now</color>");
        var worker = new Thread(() => Logger.Log("Tag", "unseen"));
        worker.Start();
        worker.Join();
        Logger.Log("", "login with \"password\": \"hunter2\" at token=abc123&n=1\nSet-Cookie: a=b; c=d");

        string file = Assert.Single(Directory.GetFiles(_folder));
        Assert.Matches(@"^Log_\d{4}-\d\d-\d\d_\d\d-\d\d-\d\d\.txt$", Path.GetFileName(file));
        string line = new('-', 64);
        string text = Regex.Replace(File.ReadAllText(file), @"\d{4}/\d\d/\d\d \d\d:\d\d:\d\d\.\d{3}", "TIME");
        Assert.Equal(
            $"[TIME]WARNING : \n[Tag] careful <color=red>now\n\n\n{line}\n\n\n"
                + $"[TIME]LOG : \nlogin with \"password\": \"***\" at token=***&n=1\nSet-Cookie: ***\n\n\n{line}\n\n\n",
            text
        );
    }

    [Fact]
    public void EarlierLogFilesAreReadAndDeletedOldestFirst()
    {
        Assert.Equal((0, false), (Logger.ComputeLogFilesSize(), Logger.HasPendingLogFile()));
        Logger.Log("Tag", "this launch");
        Assert.False(Logger.HasPendingLogFile());
        long own = Logger.ComputeLogFilesSize();
        foreach (string name in new[] { "c", "a", "b" })
        {
            File.WriteAllText(Path.Combine(_folder, name), new string(name[0], 100));
            Thread.Sleep(15);
        }
        Assert.Equal(own + 300, Logger.ComputeLogFilesSize());
        Assert.Equal(["a", "b", "c"], Logger.ReadLogFiles().Keys.Order());

        Logger.DeleteLogFileUntilSize(100);
        Assert.Equal(["b"], Logger.ReadLogFiles().Keys);
        Logger.DeleteLogFiles();
        Assert.False(Logger.HasPendingLogFile());
    }

    [Fact]
    public void UnwritableLogFolderIsIgnored()
    {
        File.WriteAllText(_folder, "in the way");
        Logger.Log("Tag", "lost");
        Assert.Equal(0, Logger.ComputeLogFilesSize());
    }

    [Theory]
    [InlineData("{\"authPassword\":\"a b;c&d}\",\"n\":1}", "{\"authPassword\":\"***\",\"n\":1}")]
    [InlineData("{\\\"authSecret\\\":\\\"a,b\\\",\\\"n\\\":1}", "{\\\"authSecret\\\":\\\"***\\\",\\\"n\\\":1}")]
    [InlineData("{\"token\":\"a\\\"b\",\"n\":1}", "{\"token\":\"***\",\"n\":1}")]
    [InlineData("{\"token\":\"\",\"n\":\"1\"}", "{\"token\":\"***\",\"n\":\"1\"}")]
    [InlineData("{\"userName\":\"a\",\"session\":\"b\",\"n\":1}", "{\"userName\":\"***\",\"session\":\"***\",\"n\":1}")]
    [InlineData("{\"token\":\"cut o", "{\"token\":\"***\"")]
    [InlineData("SET-ZORVIK-COOKIES : authLogin=x;authToken=y\nnext : 1", "SET-ZORVIK-COOKIES : ***\nnext : 1")]
    [InlineData("auth-token : y\nnext : 1", "auth-token : ***\nnext : 1")]
    [InlineData("Tokens are counted: 5, in this session: 2", "Tokens are counted: 5, in this session: 2")]
    public void SecretsAreMaskedInLoggedTexts(string text, string masked) => Assert.Equal(masked, LogSecrets.Mask(text));

    [Fact]
    public void HomeFolderIsMaskedInLoggedPaths()
    {
        string home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        Assert.Equal("Could not find '~/kivo/a'", LogSecrets.Mask($"Could not find '{home}/kivo/a'"));
    }
}
