namespace Kel;

/// <summary>What can be done to a mail. In the server's answer, any other number is the mail's new state.</summary>
public static class MailOperation
{
    public const int Read = 1;
    public const int Delete = 3;
    public const int Take = 4;
}
