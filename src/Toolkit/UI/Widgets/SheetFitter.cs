namespace UIManaging.Common;

/// <summary>
/// Makes a sheet as high as what its list holds, at most as high as its document says. An empty list leaves the room to whatever
/// stands in its place.
/// </summary>
public sealed class SheetFitter : Component
{
    private ScrollView _list = null!;
    private float _mostHeight;

    protected override void OnCreated()
    {
        _list = GetComponentInChildren<ScrollView>(includeInactive: true)!;
        _mostHeight = SceneObject.Rect!.Height;
    }

    protected override void OnLateUpdate()
    {
        var (sheet, content) = (SceneObject.Rect!, _list.Content.Height);
        var frame = sheet.Height - _list.SceneObject.Rect!.Height;
        var height = content > 0 ? Math.Min(frame + content, _mostHeight) : _mostHeight;
        if (Math.Abs(sheet.Height - height) > 0.5f) sheet.SetHeight(height);
    }
}
