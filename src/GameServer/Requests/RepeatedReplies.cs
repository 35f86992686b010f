using System.Text.Json;
using System.Text.Json.Nodes;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>
/// Updates the replies to repeated requests. Such a request gets its first answer again, but with the player's present state. News from a
/// lost reply is told with the next one.
/// </summary>
internal static class RepeatedReplies
{
    /// <summary>Adds the news that the player missed with a lost reply, such as raids on him, to the new reply.</summary>
    public static string WithNewsOf(string lost, string reply)
    {
        if (JsonNode.Parse(lost)?["state"]?["unreadNews"] is not JsonArray { Count: > 0 } news) return reply;
        var json = JsonNode.Parse(reply)!;
        foreach (var item in json["state"]!["unreadNews"]?.AsArray() ?? []) news.Add(item?.DeepClone());
        json["state"]!["unreadNews"] = news.DeepClone();
        return json.ToJsonString();
    }

    /// <summary>Returns only the news that a reply contains. Nothing else of it is saved, as that would take too much space.</summary>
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
