using System.Text.Json;
using System.Text.Json.Nodes;
using Bistro.Wire;

namespace Bistro.GameServer;

/// <summary>A repeated request gets its first answer, but what the player owns may have changed since.</summary>
internal static class RepeatedReplies
{
    public static string WithPresentState(string reply, Turn turn)
    {
        if (JsonNode.Parse(reply) is not JsonObject json) return reply;
        bool isStateItself = json.ContainsKey("wallet") && json.ContainsKey("serverTime");
        if (isStateItself) return WireJson.Write(Renew(json, turn));
        if (json["state"] is JsonObject state) json["state"] = JsonSerializer.SerializeToNode(Renew(state, turn), WireJson.Options);
        return json.ToJsonString();
    }

    /// <summary>News are told once, and the reply that told them has not arrived.</summary>
    private static StateDto Renew(JsonObject first, Turn turn)
    {
        var present = States.Of(turn);
        present.UnreadNews = [.. first.Deserialize<StateDto>(WireJson.Options)!.UnreadNews ?? [], .. present.UnreadNews ?? []];
        return present;
    }
}
