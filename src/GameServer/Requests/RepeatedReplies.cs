using System.Text.Json;
using System.Text.Json.Nodes;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// A repeated request gets its first answer, but what the player owns may have changed since.
/// News are told once, and the reply that told them has not arrived, so they come with the next.
/// </summary>
internal static class RepeatedReplies
{
    /// <summary>For a question, which is answered anew.</summary>
    public static string WithNewsOf(string lost, string reply)
    {
        if (JsonNode.Parse(lost)?["state"]?["unreadNews"] is not JsonArray { Count: > 0 } news) return reply;
        var json = JsonNode.Parse(reply)!;
        foreach (var item in json["state"]!["unreadNews"]?.AsArray() ?? []) news.Add(item?.DeepClone());
        json["state"]!["unreadNews"] = news.DeepClone();
        return json.ToJsonString();
    }

    /// <summary>All that a question's answer is kept for. The whole one would make the save ten times as large.</summary>
    public static string NewsAlone(string reply) => new JsonObject
    {
        ["state"] = new JsonObject { ["unreadNews"] = JsonNode.Parse(reply)?["state"]?["unreadNews"]?.DeepClone() },
    }.ToJsonString();

    public static string WithPresentState(string reply, Turn turn)
    {
        if (JsonNode.Parse(reply) is not JsonObject json) return reply;
        bool isStateItself = json.ContainsKey("wallet") && json.ContainsKey("serverTime");
        if (isStateItself) return WireJson.WriteAnswer(Renew(json, turn));
        if (json["state"] is JsonObject state) json["state"] = JsonSerializer.SerializeToNode(Renew(state, turn), WireJson.Options);
        return json.ToJsonString();
    }

    private static StateDto Renew(JsonObject first, Turn turn)
    {
        var present = States.Of(turn);
        present.UnreadNews = [.. first.Deserialize<StateDto>(WireJson.Options)!.UnreadNews ?? [], .. present.UnreadNews ?? []];
        return present;
    }
}
