/*
 * Marks a failed sign-in as an IOException, which Log.Unanswered logs as information.
 */
namespace lumet.tarn.util;

/// <summary>A sign-in failed.</summary>
public class SignInException : IOException
{
    public SignInException()
    {
    }

    public SignInException(string message) : base(message)
    {
    }
}
