using System.Text.Json;
using System.Text.Json.Serialization;
using Bistro.Engine;
using Bistro.Wire;

namespace Bistro.Game.Shop;

public enum PurchaseValidationStatus
{
    NotValidated = 1,
    ValidationFailed = 2,
}

/// <summary>One paid order. It is kept until the server has answered it.</summary>
public sealed class PurchaseRecord
{
    public string? StoreProductId { get; init; }
    public string? PlayerProductTieredId { get; init; }
    public string? PlayerProductId { get; init; }
    public string? TransactionId { get; init; }
    public string? Payload { get; init; }
    public PurchaseValidationStatus Status { get; init; }

    /// <summary>What was bought. Null if the record was made while the purchase was still in progress.</summary>
    public PrePurchaseDetails? PrePurchaseDetails { get; init; }

    /// <summary>Whether the payment came while the player wasn't buying anything.</summary>
    public bool IsDeferred { get; init; }
    public DateTime Timestamp { get; init; }
}

/// <summary>What the player was buying when he paid for a price tier.</summary>
public sealed class PrePurchaseDetails
{
    /// <summary>The name (placement) of the offer that was bought.</summary>
    public string? PlayerProductId { get; init; }
    public StoreProductLabel Label { get; init; }

    /// <summary>The server's id of the product.</summary>
    public string? PlayerProductTieredId { get; init; }
    public bool IsLuckySpin { get; init; }
    public string? LadderId { get; init; }
    public CustomOfferForm? CustomOffer { get; init; }

    [JsonPropertyName("appVersion")]
    public string? AppVersion { get; init; }
}

public sealed record InternalStoreProduct(
    string? ProductId, string? LocalizedPriceString, decimal LocalizedPrice, string? IsoCurrencyCode, string? LocalizedTitle,
    string? LocalizedDescription, DateTime CacheEndOfLife);

/// <summary>
/// One of the store's files in the folder "QXCache": entries by price tier, which only the user can read. A damaged file is deleted. If a
/// file can't be written, the purchase goes on, as the store still has every order.
/// </summary>
public sealed class StoreFile<T>(GameHost game, string name) where T : class
{
    private string FilePath => Path.Combine(game.Options.DataFolder, "QXCache", name);

    /// <summary>Reads all entries of the file. Null if there is no usable file.</summary>
    public OrderedDictionary<string, T?>? Read()
    {
        try
        {
            return game.Files.Read(FilePath) is { } entries ? JsonSerializer.Deserialize<OrderedDictionary<string, T?>>(entries) : null;
        }
        catch (JsonException)
        {
            // Without the exception's text: it may quote a token.
            Log.Write($"{name} is damaged", "IAP");
            game.Files.Delete(FilePath);
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Write($"{name} can't be read", "IAP");
            return null;
        }
    }

    public void Write(OrderedDictionary<string, T?> entries) =>
        game.Files.Write(FilePath, JsonSerializer.SerializeToUtf8Bytes(entries), isPrivate: true);

    public T? Find(string tier) => Read()?.GetValueOrDefault(tier);

    public void Put(string tier, T entry)
    {
        var entries = Read() ?? [];
        entries[tier] = entry;
        Write(entries);
    }

    public T? Remove(string tier)
    {
        if (Read() is not { } entries || !entries.Remove(tier, out var removed)) return null;
        Write(entries);
        return removed;
    }
}
