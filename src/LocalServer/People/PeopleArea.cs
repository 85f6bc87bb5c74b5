namespace LocalServer.People;

public static class PeopleArea
{
    public static IServiceCollection AddPeople(this IServiceCollection services) => services.AddScoped<PeopleStore>();
}
