using System.Net;
using System.Net.Http.Json;
using System.Security.Cryptography;
using Bistro.GameServer;
using Bistro.Wire;

namespace Bistro.Tests.GameServer;

public sealed class LocalGameServerTests : IDisposable
{
    private readonly string content = Directory.CreateTempSubdirectory().FullName;
    private readonly HttpClient http = new();

    public void Dispose()
    {
        http.Dispose();
        Directory.Delete(content, recursive: true);
    }

    private LocalGameServer Start(bool isShared = false, bool hasDoor = true) => LocalGameServer.Start(new()
    {
        HasDoor = hasDoor,
        IsShared = isShared,
        ClientAuthToken = "token",
        ContentFolder = Path.Combine(content, "content"),
        FaultsOverHttp = true,
    });

    private void Write(string path, string text)
    {
        string file = Path.Combine(content, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    [Theory, InlineData(true), InlineData(false)]
    public async Task ServesTheListedContentAndNothingElse(bool hasDoor)
    {
        Write("content/levels/Level0001/Core/Core Background.svg", "<svg/>");
        Write("content/levels/Level0001/Meta/Farm.svg", "farm");
        Write("content/levels/Level0041/Meta/Farm.svg", "the same farm later");
        Write("content/required/Coin.svg", "coin");
        Write("content/texts/en.json", "{}");
        Write("content/portraits/mara.jpg", "face");
        Write("secret.txt", "secret");
        using var server = Start(hasDoor: hasDoor);
        using var http = hasDoor ? new HttpClient() : new HttpClient(new DirectLine(server.Api, beforeAnswer: () => { }));
        string address = $"{(hasDoor ? server.BaseUrl : DirectLine.Address)}/content";

        var index = await http.GetFromJsonAsync<ContentIndex>($"{address}/index.json", WireJson.Options);
        Assert.Equal(
            [
                ("required/Coin.svg", "RequiredAssets", 4), ("levels/Level0001/Core/Core Background.svg", "Level0001", 6),
                ("levels/Level0001/Meta/Farm.svg", "Level0001", 4), ("levels/Level0041/Meta/Farm.svg", "Level0041", 19),
                ("levels/Level0041/Core/Core Background.svg", "Level0041", 6),
            ],
            index!.Files.ConvertAll(file => (file.Address, file.Label, (int)file.Size)));
        Assert.Equal("<svg/>", await http.GetStringAsync($"{address}/levels/Level0001/Core/Core%20Background.svg"));
        Assert.Equal("face", await http.GetStringAsync($"{address}/portraits/social/mara/picture?width=512&height=512"));
        foreach (string other in new[] { "..%2Fsecret.txt", "%2e%2e/secret.txt", "texts/en.json", "" })
            Assert.Equal(HttpStatusCode.NotFound, (await http.GetAsync($"{address}/{other}")).StatusCode);
    }

    [Fact]
    public async Task AnswersTheGameInTheSameProgramWithoutADoorUntilItEnds()
    {
        var server = Start(hasDoor: false);
        using var http = new HttpClient(new DirectLine(server.Api, beforeAnswer: () => { }));
        http.DefaultRequestHeaders.Add("auth-token", "token");
        Task<HttpResponseMessage> Check() => http.PostAsJsonAsync($"{DirectLine.Address}/api/v1/version-check", new VersionCheckRequest());

        var version = await (await Check()).Content.ReadFromJsonAsync<VersionCheckResponse>(WireJson.Options);
        Assert.Equal(80, version!.MaxLevelByVersion);
        server.Dispose();
        await Assert.ThrowsAsync<ObjectDisposedException>(Check);
    }

    [Fact]
    public void ReadsContentOnlyWhenItHasBeenWrittenSinceTheLastStart()
    {
        string notes = Path.Combine(content, "notes");
        string HashOfCoin() => new ContentFiles(Path.Combine(content, "content"), notes).Index().Files.Single().Hash;
        Write("content/required/Coin.svg", "coin");

        string hash = HashOfCoin();
        File.WriteAllText(notes, File.ReadAllText(notes).Replace(hash, "0123456789ABCDEF"));
        Assert.Equal("0123456789ABCDEF", HashOfCoin());

        File.WriteAllText(notes, "0123456789ABCDEF\t4\t63");
        Write("content/required/Coin.svg", "two coins");
        Assert.Equal(Convert.ToHexString(SHA256.HashData("two coins"u8), 0, 8), HashOfCoin());
    }

    [Theory, InlineData(true), InlineData(false)]
    public async Task PacksItsAnswersForOtherMachinesAlone(bool isShared)
    {
        Write("content/required/Coin.svg", new string('o', 5000));
        using var server = Start(isShared);
        http.DefaultRequestHeaders.Add("Accept-Encoding", "gzip");
        foreach (string address in new[] { "index.json", "required/Coin.svg" })
        {
            var answer = await http.GetAsync($"{server.BaseUrl}/content/{address}");
            Assert.Equal(isShared, answer.Content.Headers.ContentEncoding.Contains("gzip"));
        }
    }

    [Fact]
    public async Task AnswersOverHttpAndBreaksOnRequest()
    {
        using var server = Start();
        http.DefaultRequestHeaders.Add("auth-token", "token");
        Task<HttpResponseMessage> Check() =>
            http.PostAsJsonAsync($"{server.BaseUrl}/api/v1/version-check", new VersionCheckRequest());

        var version = await (await Check()).Content.ReadFromJsonAsync<VersionCheckResponse>(WireJson.Options);
        Assert.Equal(80, version!.MaxLevelByVersion);
        using var stranger = new HttpClient();
        var refusal = await stranger.PutAsJsonAsync($"{server.BaseUrl}/faults", new Faults { Maintenance = true }, WireJson.Options);
        Assert.Equal(HttpStatusCode.Unauthorized, refusal.StatusCode);
        // A browser adds this to what a web page sends.
        stranger.DefaultRequestHeaders.Add("Origin", "https://example.org");
        Assert.Equal(HttpStatusCode.Forbidden, (await stranger.PostAsync($"{server.BaseUrl}/api/v2/login/guest", null)).StatusCode);
        await http.PutAsJsonAsync($"{server.BaseUrl}/faults", new Faults { Always = new() { CutReply = true } }, WireJson.Options);
        await Assert.ThrowsAsync<HttpRequestException>(Check);
    }

    [Fact]
    public async Task EndsAtOnceAlthoughAReplyIsStillDue()
    {
        var server = Start();
        var isAsked = new TaskCompletionSource();
        server.Api.Faults.Next = _ =>
        {
            isAsked.SetResult();
            return new() { DelaySeconds = 600 };
        };
        var late = http.GetAsync($"{server.BaseUrl}/api/v1/anything");
        await isAsked.Task;
        await server.StopAsync().WaitAsync(TimeSpan.FromMinutes(1));
        await Assert.ThrowsAsync<HttpRequestException>(() => late);
    }
}
