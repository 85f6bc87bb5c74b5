/*
 * Models the server's answer to a purchase: AssetPurchaseResult tells whether it succeeded and
 * carries either the error or the booked AssetPurchase, whose rows hold the amounts per asset. The
 * totals are computed from those rows.
 */
using Ravura.Http;
using Ravura.Models.AsseManager;
using Ravura.Models.ClientServer.AssetStore;

namespace Ravura.ClientServer.InAppPurchases;

public enum AssetPurchaseErrorCode
{
    NotEnoughCurrency = 0,
    AssetNotAvailableForPurchase = 1,
    ErrorSavingToDb = 2,
}

/// <summary>What a transaction of the asset store was for; the kinds between these two travel as their numbers.</summary>
public enum AssetStoreTransactionType
{
    LevelCreation = 1,
    DirectPurchase = 21,
}

public class AssetPurchaseResult : IOkResponse
{
    public bool Ok { get; set; }
    public string? ErrorMessage { get; set; }
    /// <summary>
    /// Has a meaning only when Ok is false: if the answer brings no code, the default 0 stays and
    /// reads as NotEnoughCurrency.
    /// </summary>
    public AssetPurchaseErrorCode ErrorCode { get; set; }
    public AssetPurchase? Purchase { get; set; }
}

/// <summary>The purchase as the server has booked it.</summary>
public class AssetPurchase
{
    public long AssetTransactionGroupId { get; set; }
    public long GroupId { get; set; }
    public DateTime CreatedTime { get; set; }
    public AssetStoreTransactionType TransactionType { get; set; }
    public List<AssetPurchaseRow>? Rows { get; set; }

    /// <summary>
    /// Added up anew at each read. Null or empty rows give 0, rows of 100 and 50 give 150, and a
    /// sum beyond the range of int throws an OverflowException.
    /// </summary>
    public int SoftCurrencyTotal => Rows?.Sum(row => row.SoftCurrencyAmount) ?? 0;
    public int HardCurrencyTotal => Rows?.Sum(row => row.HardCurrencyAmount) ?? 0;
}

public class AssetPurchaseRow
{
    public int SoftCurrencyAmount { get; set; }
    public int HardCurrencyAmount { get; set; }
    public long AssetOfferId { get; set; }
    public long AssetId { get; set; }
    public AssetStoreAssetType AssetType { get; set; }
}
