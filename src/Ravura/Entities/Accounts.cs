/*
 * Describes money matters as plain records: balances of groups, account transactions, currencies
 * with their blocks, exchanges and payout contracts. The classes hold data only, with no checks or
 * calculations. Many relations stand twice, as an id and as a reference to the record itself, and
 * no code here keeps the two in step, so whoever sets one must mind the other. AccountTransaction
 * is the centre: optional link records tie it to the assets that it concerns, and
 * ExchangeTransaction adds the exchange. Nullable checks are off, so a reference left unset is
 * null without a compiler warning.
 */
#nullable disable
using Ravura.Models.Common;

namespace Ravura.Models.AsseManager;

/// <summary>The balance of one group; its id is the group's.</summary>
public class AccountBalance
{
    public long Id { get; set; }
    /// <summary>
    /// Paid and given amounts stand apart, as they do in AccountTransaction; no total is stored.
    /// </summary>
    public long BalancePaidfor { get; set; }
    public long BalanceGiven { get; set; }
    /// <summary>The group whose balance it is.</summary>
    public Group IdNavigation { get; set; }
}

/// <summary>One account transaction and, by at most one record of each kind, the asset that it concerns.</summary>
public class AccountTransaction
{
    public long Id { get; set; }
    public DateTime Timestamp { get; set; }
    /// <summary>
    /// The two amounts and the discount are separate whole numbers, and nothing here derives one
    /// from another.
    /// </summary>
    public long AmountPaidfor { get; set; }
    public long AmountGiven { get; set; }
    public long DiscountAmount { get; set; }
    public long TransactionTypeId { get; set; }
    public string Description { get; set; }

    public TransactionType TransactionType { get; set; }
    /// <summary>
    /// This and the link properties after it are null until set. Each is a single reference, so two
    /// songs can't hang on one transaction, but a song and a sticker could, since nothing here
    /// limits it to one kind.
    /// </summary>
    public AccountTransactionAndAutoclip AccountTransactionAndAutoclip { get; set; }
    public AccountTransactionAndBodyAnimation AccountTransactionAndBodyAnimation { get; set; }
    public AccountTransactionAndBundle AccountTransactionAndBundle { get; set; }
    public AccountTransactionAndCameraFilter AccountTransactionAndCameraFilter { get; set; }
    public AccountTransactionAndCharacter AccountTransactionAndCharacter { get; set; }
    public AccountTransactionAndProp AccountTransactionAndProp { get; set; }
    public AccountTransactionAndScore AccountTransactionAndScore { get; set; }
    public AccountTransactionAndSetLocation AccountTransactionAndSetLocation { get; set; }
    public AccountTransactionAndSong AccountTransactionAndSong { get; set; }
    public AccountTransactionAndSticker AccountTransactionAndSticker { get; set; }
    public AccountTransactionAndVfx AccountTransactionAndVfx { get; set; }
    public AccountTransactionAndVoiceFilter AccountTransactionAndVoiceFilter { get; set; }
    public AccountTransactionAndWardrobe AccountTransactionAndWardrobe { get; set; }
    /// <summary>
    /// Null until an exchange is attached; the id that both share pairs them.
    /// </summary>
    public ExchangeTransaction ExchangeTransaction { get; set; }
}

/// <summary>A currency with the blocks in which it is bought and paid out.</summary>
public class Currency : IEntity
{
    /// <summary>
    /// Fulfils IEntity, which no other class here implements, so generic code that asks for an
    /// IEntity can take a currency but not its blocks.
    /// </summary>
    public long Id { get; set; }
    public string Isoname { get; set; }
    public string DisplayName { get; set; }
    public string Symbol { get; set; }
    /// <summary>
    /// Starts as an empty set, so records can be added without a null check. Equality is by
    /// instance: adding the same object twice keeps one, while two objects with the same id both
    /// stay.
    /// </summary>
    public ICollection<DepositBlock> DepositBlock { get; set; } = new HashSet<DepositBlock>();
    public ICollection<ExchangeTransaction> ExchangeTransaction { get; set; } = new HashSet<ExchangeTransaction>();
    public ICollection<Group> Group { get; set; } = new HashSet<Group>();
    public ICollection<WithdrawalBlock> WithdrawalBlock { get; set; } = new HashSet<WithdrawalBlock>();
}

/// <summary>A block of a currency that can be bought, and its cost.</summary>
public class DepositBlock
{
    public long Id { get; set; }
    public long CurrencyId { get; set; }
    /// <summary>
    /// A whole number, while Cost can hold fractions.
    /// </summary>
    public long BlockValue { get; set; }
    public decimal Cost { get; set; }
    public Currency Currency { get; set; }
}

/// <summary>The currency exchange of an account transaction; it shares the transaction's id.</summary>
public class ExchangeTransaction
{
    /// <summary>
    /// Equals the Id of IdNavigation, so a transaction has at most one exchange.
    /// </summary>
    public long Id { get; set; }
    public long CurrencyId { get; set; }
    public decimal Amount { get; set; }
    public decimal PaymentFee { get; set; }
    public long PaymentSystemId { get; set; }
    public string PaymentInformation { get; set; }

    public Currency Currency { get; set; }
    /// <summary>The transaction that it belongs to.</summary>
    public AccountTransaction IdNavigation { get; set; }
    public PaymentSystem PaymentSystem { get; set; }
}

/// <summary>A payment system that exchanges go through.</summary>
public class PaymentSystem
{
    public long Id { get; set; }
    public bool Active { get; set; }
    public string DisplayName { get; set; }
    public ICollection<ExchangeTransaction> ExchangeTransaction { get; set; } = new HashSet<ExchangeTransaction>();
}

/// <summary>A group's contract under a payout scheme.</summary>
public class PayoutContract
{
    public long Id { get; set; }
    public long GroupId { get; set; }
    public long PayoutSchemeId { get; set; }
    public DateTime CreatedTime { get; set; }
    /// <summary>
    /// Null is allowed here and in LastCalculated, so a reader must handle a contract with no end
    /// date or no calculation recorded.
    /// </summary>
    public DateTime? ValidUntil { get; set; }
    public DateTime? LastCalculated { get; set; }

    public Group Group { get; set; }
    public PayoutScheme PayoutScheme { get; set; }

    public ICollection<AssetStoreInfo> AssetStoreInfo { get; set; } = new HashSet<AssetStoreInfo>();
}

/// <summary>A scheme of payouts with its steps of revenue share.</summary>
public class PayoutScheme
{
    public long Id { get; set; }
    public string DisplayName { get; set; }
    public int MinGuaranteeAmount { get; set; }
    public ICollection<PayoutContract> PayoutContract { get; set; } = new HashSet<PayoutContract>();
    /// <summary>
    /// A hash set promises no order, so whoever needs the steps by NumItemsRange has to sort them.
    /// </summary>
    public ICollection<PayoutSchemeRevShare> PayoutSchemeRevShare { get; set; } = new HashSet<PayoutSchemeRevShare>();
}

/// <summary>One step of a payout scheme.</summary>
public class PayoutSchemeRevShare
{
    public long Id { get; set; }
    public long PayoutSchemeId { get; set; }
    public int NumItemsRange { get; set; }
    /// <summary>
    /// Held as a whole number, so a share such as 12.5 doesn't fit.
    /// </summary>
    public int RevSharePercent { get; set; }
    public PayoutScheme PayoutScheme { get; set; }
}

/// <summary>
/// Ties a transaction to the autoclip that it concerns. It has no id of its own and is known by the
/// ids at its two ends; the link classes below follow the same pattern.
/// </summary>
public class AccountTransactionAndAutoclip
{
    public long AccountTransactionId { get; set; }
    public long AutoclipId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public Autoclip Autoclip { get; set; }
}

/// <summary>
/// Ties a transaction to a body animation; AccountTransaction leads back here through the property
/// of the same name.
/// </summary>
public class AccountTransactionAndBodyAnimation
{
    public long AccountTransactionId { get; set; }
    public long BodyAnimationId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public BodyAnimation BodyAnimation { get; set; }
}

/// <summary>
/// Links the bundle as one asset; the record says nothing of what the bundle contains.
/// </summary>
public class AccountTransactionAndBundle
{
    public long AccountTransactionId { get; set; }
    public long BundleId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public Bundle Bundle { get; set; }
}

public class AccountTransactionAndCameraFilter
{
    public long AccountTransactionId { get; set; }
    public long CameraFilterId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public CameraFilter CameraFilter { get; set; }
}

public class AccountTransactionAndCharacter
{
    public long AccountTransactionId { get; set; }
    public long CharacterId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public Character Character { get; set; }
}

public class AccountTransactionAndProp
{
    public long AccountTransactionId { get; set; }
    public long PropId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public Prop Prop { get; set; }
}

public class AccountTransactionAndScore
{
    public long AccountTransactionId { get; set; }
    public long ScoreId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public Score Score { get; set; }
}

public class AccountTransactionAndSetLocation
{
    public long AccountTransactionId { get; set; }
    public long SetLocationId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public SetLocation SetLocation { get; set; }
}

public class AccountTransactionAndSong
{
    public long AccountTransactionId { get; set; }
    public long SongId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public Song Song { get; set; }
}

public class AccountTransactionAndSticker
{
    public long AccountTransactionId { get; set; }
    public long StickerId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public Sticker Sticker { get; set; }
}

public class AccountTransactionAndVfx
{
    public long AccountTransactionId { get; set; }
    public long VfxId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public Vfx Vfx { get; set; }
}

public class AccountTransactionAndVoiceFilter
{
    public long AccountTransactionId { get; set; }
    public long VoiceFilterId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public VoiceFilter VoiceFilter { get; set; }
}

/// <summary>
/// Ties a transaction to a wardrobe. Another kind of asset would need a class like this and a
/// matching property on AccountTransaction.
/// </summary>
public class AccountTransactionAndWardrobe
{
    public long AccountTransactionId { get; set; }
    public long WardrobeId { get; set; }
    public AccountTransaction AccountTransaction { get; set; }
    public Wardrobe Wardrobe { get; set; }
}
