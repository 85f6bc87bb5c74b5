using LocalServer.Storage;
using LocalServer.Web;
using Ravura;
using Ravura.Services.UserProfile;

namespace LocalServer.Economy;

/// <summary>Everybody's coins and gems, as the sum of their bookings. A balance never goes below zero.</summary>
public class Ledger(Session session, TimeProvider clock)
{
    public UserBalance BalanceOf(long person) => session.Rows(
        $"select coalesce(sum(soft), 0), coalesce(sum(hard), 0) from bookings where person = {person}",
        row => new UserBalance { SoftCurrencyAmount = row.GetInt32(0), HardCurrencyAmount = row.GetInt32(1) })[0];

    public bool Has(long person, string reason) =>
        session.Value<bool>($"select exists (select 1 from bookings where person = {person} and reason = {reason})");

    /// <summary>Books once for each reason, however often it is asked for; false when it was booked before.</summary>
    public bool Book(long person, string reason, Money amount)
    {
        if (!BalanceOf(person).Money.Covers(-amount))
            throw Refusal.Invalid("NotEnoughCurrency", amount.Coins < 0 ? "You don't have enough coins." : "You don't have enough gems.");

        return session.Run(
            $"insert or ignore into bookings values ({person}, {reason}, {amount.Coins}, {amount.Gems}, {clock.GetUtcNow()})") == 1;
    }
}
