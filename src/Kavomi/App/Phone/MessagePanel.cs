namespace Kavomi.Phone;

/// <summary>Lets the user read and change a text message, and take it along to the program that sends it.</summary>
public sealed class MessagePanel : PhonePanel<bool>
{
    [Expected] private Label _recipient = null!;
    [Expected] private RichInputField _body = null!;

    protected override bool NoChoice => false;

    public Task<bool> AskAsync(string recipient, string body)
    {
        (_recipient.Text, _body.Text) = (recipient, body);
        return OpenAsync();
    }

    public void Copy()
    {
        PhoneLayer.Copy(_body.Text);
        Answer(true);
    }
}
