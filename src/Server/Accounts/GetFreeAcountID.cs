using System.Security.Cryptography;
using System.Text;
using System.Threading.RateLimiting;

namespace Vellmarch.Server.Accounts;

/// <summary>A device that did not get the answer repeats the request, perhaps in a new session, and gets the same account.</summary>
public sealed class GetFreeAcountID(Requests.GetFreeAcountID asked) : Command
{
    /// <summary>The account that was made for a secret, or moved to it. The record is found by the secret's digest.</summary>
    public sealed class MadeAccount
    {
        public string id = "";

        public static string KeyOf(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));

        public static MadeAccount For(Call call, string secret) => call.Work.Get<MadeAccount>(KeyOf(secret));

        /// <summary>Notes the secret's account. Such records stay long, so that nobody may cause many.</summary>
        /// <param name="tooMany">The word of the refusal.</param>
        public void Note(Call call, string account, string tooMany = "error_TooManyNew")
        {
            using RateLimitLease place = call.Server.Limits.NewAccounts.AttemptAcquire(call.Session.Source);
            Refusal.Unless(place.IsAcquired, tooMany);
            id = account;
        }
    }

    public override bool IsForAnybody => true;

    public override object Run(Call call)
    {
        MadeAccount made = MadeAccount.For(call, asked.deviceID);
        if (made.id == "" || !AccountBook.Opens(call.Work, made.id, asked.deviceID))
        {
            made.Note(call, AccountBook.Add(call.Work, asked.deviceID, call.Now.Seconds));
            Newcomer.Enter(call, made.id, asked.deviceID);
            Newcomer.DeleteForgotten(call);
        }
        return new Requests.GetFreeAcountID.Made(made.id);
    }
}
